import { ref } from 'vue'
import { useLayer } from './layer'

/**
 * Lets "back" ask before it takes along what was typed. `asks` opens the question; whoever says yes to it leaves with
 * `page.back()`, and closing it sets `asks` to false again.
 */
export function useKeepChanges(hasChanged: () => boolean) {
  const asks = ref(false)
  useLayer(() => hasChanged() && !asks.value, () => (asks.value = true))
  return asks
}
