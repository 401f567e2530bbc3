import { computed, reactive, ref } from 'vue'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import type { VipSubCard } from '@/core/records/vip-card'
import { onShow } from '@/core/screens/page'
import { useLoad } from '@/core/use/load'
import { useMemory } from '@/core/use/memory'

/** The super member card as it is sold: its durations, the chosen one, and the agreement that a purchase needs. */
export function useVipCard() {
  const card = useLoad(async ({ quiet }) => {
    const { list, card, user, ...times } = await fetchData({ url: $api.vip_card.index, quiet })
    return {
      ...times,
      // A mall may sell no card yet, or not have said how it looks.
      list: { ...list, form: list.form ?? {}, agreement_title: list.agreement_title || '协议' },
      card: card ?? {},
      // Whoever holds no card may come as an empty record.
      user: user?.expire === undefined ? undefined : user,
    }
  })
  // Whoever comes back from buying is a member.
  onShow(card.run)

  const durations = computed(() => card.data?.card.detail ?? [])
  const chosen = ref(0)
  chosen.value = useMemory('duration', () => chosen.value).found ?? 0
  const detail = computed((): VipSubCard | undefined => durations.value.find(({ id }) => id === chosen.value) ?? durations.value[0])

  const hasRead = ref(false)
  const showsRule = ref(false)

  return reactive({
    card,
    durations,
    detail,
    /** The user holds the card and buys further time. */
    is_buy: computed(() => Boolean(card.data?.user)),
    hasRead,
    showsRule,
    chooseDuration: ({ id }: VipSubCard) => void (chosen.value = id),
    toggleRead: () => void (hasRead.value = !hasRead.value),
    /** Whoever confirms the agreement has read it. */
    agree() {
      hasRead.value = true
      showsRule.value = false
    },
    /** Whether the purchase may go on; says what is missing. */
    mayBuy() {
      const { is_agreement, agreement_title } = card.data!.list
      const isSettled = !is_agreement || hasRead.value
      if (!isSettled) $tips.showToast(`请先阅读并同意《${agreement_title}》`)
      return isSettled
    },
  })
}
