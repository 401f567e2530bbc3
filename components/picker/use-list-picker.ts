import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { GoodsListItem, SkuRow } from '@/core/records/goods'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { isOwnSale } from './purchase'
import { canChoose, loadSpecification, type SpecifiedItem } from './specification'

/** Buying from a list: the picker opens for the item that somebody taps, once its variants have come. */
export function useListPicker() {
  const user = useUser()
  const item = shallowRef<SpecifiedItem>()
  const isOpen = ref(false)
  /** The chosen variant. */
  const chosenVariant = shallowRef<SkuRow | null>(null)

  /** Opens for an item whose variants are known. */
  function show(specified: SpecifiedItem) {
    chosenVariant.value = null
    item.value = specified
    isOpen.value = true
  }
  const { run: open } = useAction(async (goods: GoodsListItem) => {
    // The list keeps its own record as it came.
    const specified = await loadSpecification({ ...goods })
    if (specified) show(specified)
  })

  // A guest who is asked to sign in comes back to the open picker; prices and rights are then their own.
  watch(() => user.accessToken, async () => {
    const before = item.value
    const now = isOpen.value && (await loadSpecification({ ...before! }, { inBackground: true }))
    if (!now || item.value !== before) return
    item.value = now
    if (isOpen.value && !canChoose(now)) isOpen.value = false
  })

  /** For the picker: the mall's and the shops' own goods wait for their sale to start, an activity's can be bought. */
  const sign = computed(() => (isOwnSale(item.value?.sign ?? '') ? '' : undefined))

  return reactive({ item, sign, isOpen, chosenVariant, open, show })
}
