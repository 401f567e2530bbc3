import { computed, ref, shallowRef, toRaw, watch } from 'vue'
import { $tips } from '@/core/base/dialogs'
import type { AttrGroup, GoodsSpecification, SkuRow } from '@/core/records/goods'
import { bookedRow, bookingForm, isBooked, isComplete, type Booking } from './booking'
import {
  brokenLimit, cappedNumber, selectValue, lowestNumber, oneLess, oneMore, openingSelection, OUT_OF_STOCK, ownPrice, selectedRow, selectionOf,
  soldOutValues, stockLimit, stockOf, typedNumber, valueKey, type Quantity, type Selection,
} from './choice'

export interface ChoiceProps {
  /** Whether the panel is open. */
  value?: boolean | number
  goods?: Partial<GoodsSpecification>
  /** The variant that the parent holds, set from `check`. */
  checked?: SkuRow | null
  /** Periodic purchase: so many issues take the quantity each. */
  week_number?: number | string
  sign?: string
}

/** What a picker tells its parent: the chosen variant, or none. */
export interface Choice {
  item: SkuRow | null
  number?: number
}

/**
 * The state under every specification picker: chosen values, quantity and booking. What is highlighted is what
 * `chosenVariant` names, and `check` reports it.
 */
export function useChoice(props: ChoiceProps, check: (choice: Choice) => void) {
  // Rows and groups count as they came: some hundred variants need no watching one by one.
  const source = computed(() => ({
    id: props.goods?.id,
    attr: toRaw(props.goods?.attr) ?? [],
    attr_groups: toRaw(props.goods?.attr_groups) ?? [],
  }))
  const goods = computed(() => props.goods ?? {})
  const selection = shallowRef<Selection>({})
  const booking = shallowRef<Booking>()
  const number = ref(lowestNumber(goods.value))

  /** The variant that the highlighted values name, as it stands in the goods record, and at the price of the booking. */
  const row = computed(() => selectedRow(source.value, selection.value))
  const pricedRow = computed(() => {
    const config = bookingForm(goods.value)
    return row.value && isBooked(config) && isComplete(booking.value, config) ? bookedRow(row.value, booking.value, config) : row.value
  })
  const chosenVariant = computed(() => {
    const priced = pricedRow.value
    return priced && priced === row.value && props.checked?.id === priced.id ? props.checked : priced
  })
  const isFull = computed(() => source.value.attr_groups.every(({ attr_group_id }) => selection.value[attr_group_id] !== undefined))
  const soldOut = computed(() => soldOutValues(source.value.attr, selection.value))
  const all = computed(() => stockOf({ ...goods.value, attr: source.value.attr }) ?? 0)
  const stock = computed(() => Number(chosenVariant.value?.stock ?? all.value))
  const limitOf = (stock: number) => stockLimit(stock, props.sign === 'weekly_buy' ? Number(props.week_number) : 0)
  const limit = computed(() => limitOf(stock.value))
  const paysAsMember = computed(() => goods.value.level_show === 1)
  const priceOf = (row: SkuRow) => ownPrice(goods.value, row)
  const price = computed(() => {
    if (chosenVariant.value) return priceOf(chosenVariant.value)
    // The members' mark stands beside this price, so it is the lowest one that members pay.
    const lowest = paysAsMember.value ? source.value.attr.map(priceOf).sort((a, b) => Number(a) - Number(b))[0] : undefined
    return lowest ?? goods.value.price_min ?? goods.value.price
  })
  /** What each day of a booking costs. */
  const dayPrice = computed(() => row.value && priceOf(row.value))

  const report = () => check(pricedRow.value ? { item: pricedRow.value, number: number.value } : { item: null })

  function select(next: Selection) {
    selection.value = next
    number.value = cappedNumber(number.value, limit.value)
    report()
  }

  function setNumber(next: number) {
    if (next === number.value) return
    number.value = next
    check({ item: pricedRow.value ?? null, number: next })
  }

  function count({ number: next, message }: Quantity) {
    if (message) $tips.showToast(message)
    setNumber(next)
  }

  /** The values of the parent's variant, if it is one of these goods'. */
  const held = () => {
    const found = source.value.attr.find((one) => one.id === props.checked?.id)
    return found && selectionOf(found)
  }

  /** Chooses what is certain, and tells the parent what is highlighted if it does not know. */
  function open() {
    selection.value = openingSelection(source.value, held() ?? selection.value)
    if (chosenVariant.value && props.checked?.id !== chosenVariant.value.id) report()
  }

  watch(source, (now, before) => {
    const isSame = now.id === before.id
    if (!isSame) {
      booking.value = undefined
      number.value = lowestNumber(goods.value)
    }
    const earlier = held() ?? (isSame ? selection.value : {})
    const isGone = isSame && selectedRow(before, selection.value) !== undefined && !selectedRow(now, selection.value)
    // Nobody who wanted another variant gets the last one left without choosing it.
    selection.value = openingSelection(props.value && !isGone ? now : { attr_groups: now.attr_groups }, earlier)
    if (props.value && isGone) $tips.showToast('商品规格已更新，请重新选择')
    if (isSame && pricedRow.value) {
      const left = limitOf(pricedRow.value.stock)
      if (props.value && number.value > left) $tips.showToast(OUT_OF_STOCK)
      number.value = cappedNumber(number.value, left)
    }
    report()
  })
  watch(() => props.checked?.id, () => {
    if (props.checked && props.checked.id !== row.value?.id) selection.value = held() ?? selection.value
  }, { immediate: true })

  return {
    selection, booking, number, chosenVariant, stock, price, dayPrice, open,
    groups: computed(() => source.value.attr_groups),
    /** The chosen value of a group. */
    valueOf: (group?: AttrGroup) => group && selection.value[group.attr_group_id],
    isChosen: (groupId: number, attrId: number) => selection.value[groupId] === attrId,
    isSoldOut: (groupId: number, attrId: number) => soldOut.value.has(valueKey(groupId, attrId)),
    /**
     * A tap on a value. A chosen one is given up; where goods are sold with a form, only to get past values that are sold
     * out beside it.
     */
    tapValue(groupId: number, attrId: number) {
      const wasChosen = selection.value[groupId] === attrId
      const isKept = wasChosen && goods.value.type === 'form-goods' && !soldOut.value.size
      if (isKept || soldOut.value.has(valueKey(groupId, attrId))) return
      select(selectValue(selection.value, groupId, wasChosen ? undefined : attrId))
    },
    setBooking(next: Booking) {
      booking.value = next
      report()
    },
    isLowest: computed(() => number.value <= lowestNumber(goods.value)),
    more: () => count(oneMore(goods.value, number.value, limit.value)),
    less: () => setNumber(oneLess(goods.value, number.value)),
    typeNumber: (text: string) => count(typedNumber(text, limit.value)),
    resetNumber: () => setNumber(lowestNumber(goods.value)),
    /** What to say where no variant is chosen: a value is missing, or what is highlighted isn't made. */
    missingText: computed(() => (isFull.value ? '没有这种规格组合，请重新选择' : '请先选规格')),
    /** Whether a value of each group is highlighted, and there is no such variant. */
    isUnmade: computed(() => isFull.value && !row.value && source.value.attr.length > 0),
    /** Why the choice cannot be bought. */
    broken: () => brokenLimit(goods.value, number.value, limit.value),
  }
}
