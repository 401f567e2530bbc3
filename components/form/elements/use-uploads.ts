import { ref } from 'vue'
import { wasTold } from '@/core/use/action'
import { useFormContext } from './use-form'

/** Files on their way. The form waits for them; those that fail have been told of, and leave nothing behind. */
export function useUploads(send: (file: File) => Promise<string>) {
  const form = useFormContext()
  const running = ref(0)
  async function run(file: File, place: (address: string) => void) {
    running.value++
    try {
      place(await send(file))
    } catch (reason) {
      form.hold()
      if (!wasTold(reason)) throw reason
    } finally {
      running.value--
    }
  }
  return {
    running,
    add(file: File, place: (address: string) => void) {
      const upload = run(file, place)
      form.track(upload)
      return upload
    },
  }
}
