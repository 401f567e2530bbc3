import { computed } from 'vue'
import { useMallConfig } from '@/core/store/mall-config'

/** The pictures that the mall has chosen for its forms, by name; it may have none. */
export function useFormPictures() {
  const mallConfig = useMallConfig()
  return computed<Record<string, string | undefined>>(() => mallConfig.plugin?.diy?.app_image ?? {})
}
