import { computed, reactive } from 'vue'
import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import type { GameDraw, GameSign } from '@/core/records/games'
import { onShow } from '@/core/screens/page'
import { $user } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useLoad } from '@/core/use/load'
import { unansweredToken, useSending } from '@/core/use/sending'

function refuse(title: string): never {
  $tips.showToast({ title, duration: 2500 })
  throw title
}

/** A game of chance. The back end draws; the screen only shows what came out. */
export function useGame(sign: GameSign) {
  const routes = $api[sign]
  const record = useLoad(({ quiet }) => fetchData({ url: routes.index, quiet }))
  // Chances are earned on other pages.
  onShow(record.run)

  const chances = computed(() => (record.data?.oppty ?? 0) + (record.data?.free_oppty ?? 0))

  const keptAs = `draw-${sign}`
  const send = useSending({ keptAs, mask: false })
  /** A draw whose answer was lost is asked for again, also after a reload, and brings the same prize. */
  async function draw(): Promise<GameDraw> {
    // The lost draw may have been the last one.
    if (!unansweredToken(keptAs) && !chances.value && $user.isLogin()) return refuse('没有抽奖机会了，签到和购物都能攒积分')
    const { code, msg, data } = await send(routes.draw, {})
    const prize = data?.prize ?? data?.list
    if (code === 0 && prize) return { ...data, prize }
    // The chances may have gone on another phone.
    void record.run()
    return refuse(code === 0 ? '抽奖结果请到“我的中奖记录”查看' : msg)
  }

  /** Shows what is left, once the prize was seen. */
  function updateChances({ oppty, free_oppty }: GameDraw) {
    if (oppty === undefined || free_oppty === undefined) void record.run()
    else Object.assign(record.data!, { oppty, free_oppty })
    void useUser().refresh()
  }

  return reactive({ sign, record, chances, draw, updateChances })
}

export type PlayedGame = ReturnType<typeof useGame>

export const prefersStillness = () => matchMedia('(prefers-reduced-motion: reduce)').matches
