import { ref, type Ref } from 'vue'
import { $utils } from '@/core/base/utils'
import { hasTyped, withTyped } from '@/core/forms/typed'

/** A form over a record that somebody else may change while it is filled in. */
export function useForm<Form extends object>() {
  const form = ref({}) as Ref<Form>
  /** The record as it was read last; it goes along with what is saved. */
  const seen = ref({}) as Ref<Form>
  /** Shows the record as it is by now, but for what was typed. */
  function take(now: Form) {
    form.value = withTyped(form.value, seen.value, now)
    seen.value = $utils.deepClone(now)
  }
  const hasChanged = () => hasTyped(form.value, seen.value)
  return { form, seen, take, hasChanged }
}
