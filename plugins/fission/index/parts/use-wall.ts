import { computed, reactive, ref, watch } from 'vue'
import { CHECKOUT, prizeQuery } from '@/components/buying/hand-off'
import { placeToUse } from '@/components/coupons/coupon-links'
import { $api } from '@/core/backend/api'
import { $request, fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { readId } from '@/core/base/id'
import { inWechatMode } from '@/core/base/site'
import { openRules } from '@/core/links/rules'
import { $shareAppMessage } from '@/core/links/share'
import { PacketLock, type FissionActivity, type FissionClaim, type FissionFriend, type FissionReward, type FissionWall } from '@/core/records/fission'
import { onLoad, onShow, usePage } from '@/core/screens/page'
import { $hideLoading, $showLoading } from '@/core/store/loading'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { useLoad } from '@/core/use/load'
import { useOptional } from '@/core/use/optional'
import { isSlot, shortened, wallEntries, type FriendSlot } from './wall'

/** For how long refusals show. */
const TOLD_FOR = 1000

/** The stages that show when nothing could be loaded. */
const unknown = (): FissionReward[] => [2, 6, 19, 33, 37].map((people_number) => ({ type: 1, is_exchange: -2, people_number }))

/** A packet that waits to be opened. */
const closed: FissionReward = { type: 0, is_exchange: PacketLock.due }

const withAmount = <T extends { real_reward?: string }>(one: T, shorten: (amount?: string) => string | undefined): T => ({
  ...one,
  real_reward: shorten(one.real_reward),
})

/** The red-packet wall of the signed-in shopper, and what can be done with it. */
export function useWall() {
  const page = usePage()
  const user = useUser()
  const invite_user_id = readId(page.query.invite_user_id)
  const state = reactive({
    activity_id: readId(page.query.activity_id),
    activity_log_id: 0,
    detail: { id: 0, name: '', style: 1, number: 100 } as FissionActivity,
    first_rewards: undefined as FissionReward | undefined,
    rewards: unknown(),
    child_user: [] as FissionFriend[],
    invite_user: undefined as FissionWall['invite_user'],
    /** What the back end has to say about the activity; taps on the wall say it again. */
    msg: '',
  })
  const view = reactive({
    offersPacket: false,
    isOpened: false,
    invites: false,
    showsClaim: false,
    tellsMessage: false,
    showsPoster: false,
  })
  const invited = ref<FissionReward>()
  const claimed = ref<FissionClaim>()
  const contactIndex = ref(0)
  const wall = computed(() =>
    wallEntries({ activity: state.detail, first: state.first_rewards, rewards: state.rewards, friends: state.child_user }),
  )

  const setting = useLoad(async () => {
    $showLoading({ type: 'global', text: '加载中...' })
    try {
      const given = await fetchData({ url: $api.fission.setting, toldFor: TOLD_FOR })
      contactIndex.value = Math.floor(Math.random() * (given.contact_list?.length ?? 0))
      await refresh()
      return given
    } finally {
      $hideLoading(page.id)
    }
  })
  const contact = computed(() => setting.data?.contact_list?.[contactIndex.value])

  const index = useLoad(() => {
    const { activity_id } = state
    return $request({ url: $api.fission.activity, method: 'post', data: { activity_id, invite_user_id } })
  })
  async function refresh() {
    await index.run()
    $tips.hideLoading()
  }

  function keep({ activity, activity_log_id, first_rewards, invite_user, child_user, rewards = [] }: FissionWall) {
    Object.assign(state, {
      detail: activity,
      activity_id: activity.id,
      activity_log_id,
      first_rewards: withAmount(first_rewards ?? closed, shortened.first),
      invite_user,
      child_user: child_user?.map((friend) => withAmount(friend, shortened.friend)) ?? state.child_user,
      rewards: rewards.map((reward) => withAmount(reward, shortened.stage)),
    })
    view.offersPacket = !activity_log_id
  }
  watch(() => index.data, (reply) => {
    if (!reply) return
    if (reply.code === 0) keep(reply.data)
    else state.detail = { ...state.detail, style: 2 }
    state.msg = reply.code === 0 && reply.msg === '获取成功' ? '' : reply.msg
    view.tellsMessage = Boolean(state.msg)
    offerToShare()
  })

  onLoad(() => {
    if (inWechatMode()) void $request({ url: $api.fission.wechat, quiet: true }).catch(() => {})
    void setting.run()
  })
  onShow(() => {
    if (!setting.data || view.isOpened) return
    $tips.showLoading({ mask: true })
    void refresh()
  })

  const recommended = useOptional($api.goods.new_recommend, { type: 'order_pay' })

  const open = useAction(async () => {
    $showLoading({ type: 'global', text: '领取中...' })
    void recommended.run()
    try {
      const { activity_id } = state
      const opened = await fetchData({
        url: $api.fission.activity,
        method: 'post',
        data: { activity_id, is_open: 1, invite_user_id },
        toldFor: TOLD_FOR,
      })
      state.detail = opened.activity
      state.first_rewards = withAmount(opened.first_rewards ?? closed, shortened.opened)
      state.invite_user = opened.invite_user
      view.offersPacket = false
      view.isOpened = true
    } finally {
      $hideLoading(page.id)
    }
  })

  const claimReward = useAction(async (reward_id: number) => {
    $tips.showLoading({ title: '领取中...', mask: true })
    try {
      const { activity_log_id } = state
      claimed.value = await fetchData({ url: $api.fission.unite, method: 'post', data: { activity_log_id, reward_id }, toldFor: TOLD_FOR })
      view.showsClaim = true
    } finally {
      $tips.hideLoading()
    }
    await refresh()
  })

  /** A tap on a packet: invites, opens or claims, as far as it has got. */
  function tapCell(cell: FissionReward | FriendSlot) {
    if (state.msg) return void (view.tellsMessage = true)
    view.invites = false
    if (cell.is_exchange === PacketLock.locked) {
      const item = isSlot(cell) ? state.first_rewards : cell
      if (!item) return
      invited.value = { ...item }
      view.invites = true
    } else if (cell.is_exchange === PacketLock.due && !isSlot(cell)) {
      void (cell.type === 0 ? open.run() : claimReward.run(cell.reward_id!))
    }
  }

  /** Makes the wall what the phone's share menu sends; with `hint` the link is copied. */
  function offerToShare(hint = false) {
    if (!state.first_rewards || !page.isTop.value) return
    const { status, max_number, min_number } = state.first_rewards
    const amount = status === 'cash' || status === 'balance' ? `${Number(max_number) > 0 ? max_number : min_number}元` : ''
    const { id, app_share_title, app_share_pic } = state.detail
    $shareAppMessage(
      {
        title: app_share_title || `送你一个${amount}红包，速领！`,
        imageUrl: app_share_pic,
        path: page.route,
        params: { activity_id: id, invite_user_id: user.info?.options.user_id ?? 0 },
      },
      hint,
    )
  }
  // Friends who come by the link must be known to be this shopper's.
  watch([() => user.info?.options.user_id, page.isTop], () => offerToShare())
  function shareWithFriend() {
    view.invites = false
    offerToShare(true)
  }

  function toPoster() {
    view.showsPoster = true
    view.invites = false
  }
  function toOwnWall() {
    view.isOpened = false
    void refresh()
  }

  const uses: Record<string, (claim: FissionClaim) => unknown> = {
    coupon: ({ reward }) => page.open(placeToUse(reward.coupon!)),
    card: ({ reward }) => page.open('/pages/card/details/details', { id: reward.card!.user_card_id }),
    balance: () => page.open('/pages/balance/balance'),
    integral: () => page.open('/pages/user-center/integral-detail/integral-detail'),
    goods: ({ id, reward }) => page.open(CHECKOUT, prizeQuery('fission', reward.goods!, id)),
  }
  function toReward() {
    view.showsClaim = false
    const claim = claimed.value!
    uses[claim.reward.status ?? '']?.(claim)
  }
  function toRules() {
    const { id, rule_title = '活动规则' } = state.detail
    if (id) openRules(page, rule_title, $api.fission.activity, ['activity', 'rule_content'], { activity_id: id, invite_user_id })
  }
  const toLog = () => page.open('/plugins/fission/log/log')

  return reactive({
    state, view, wall, setting, index, contact, invited, claimed, recommended,
    isOpening: computed(() => open.isBusy),
    open: open.run,
    tapCell, shareWithFriend, toPoster, toOwnWall, toReward, toRules, toLog,
  })
}

export type Wall = ReturnType<typeof useWall>
