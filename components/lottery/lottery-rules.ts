import { timeOf } from '@/core/base/time'
import { LotteryPart, LotteryPhase, type LotteryPage } from '@/core/records/lottery'
import type { TimeLeft } from '@/core/use/countdown'

type Known = Pick<LotteryPage, 'new_status' | 'user_log'> & { lottery: Pick<LotteryPage['lottery'], 'type' | 'status'> }

/** What the draw button says and does. */
export interface DrawButton {
  text: string
  act?: 'result' | 'join' | 'invite'
}

export function drawButton({ new_status, lottery, user_log }: Known): DrawButton {
  if (new_status === LotteryPhase.coming) return { text: '尚未开始' }
  if (lottery.type === 1) return { text: '已开奖', act: 'result' }
  if (lottery.status === 0) return { text: '已关闭' }
  if (!user_log) return { text: '立即抽奖', act: 'join' }
  return user_log.status <= LotteryPart.waiting ? { text: '邀请好友提高中奖率', act: 'invite' } : { text: '已结束' }
}

/** The moment at which a lottery starts or ends, by this phone's clock; NaN where that is not told. */
export function turnOf({ new_status, lottery, times }: Pick<LotteryPage, 'new_status' | 'lottery' | 'times'>, now = Date.now()): number {
  if (!times) return timeOf(new_status === LotteryPhase.coming ? lottery.start_at : lottery.end_at)
  const { day, hour, minute, second } = times
  return now + 1000 * (((day * 24 + hour) * 60 + minute) * 60 + second)
}

/**
 * The line of the time bar: a label and figures with their units; only the label once it is over for the shopper, and
 * nothing where the time is not known.
 */
export function timeLine(
  { new_status, user_log }: Omit<Known, 'lottery'>,
  left: TimeLeft | undefined,
): { label: string; time: [number, string][] } | undefined {
  if (user_log && user_log.status > LotteryPart.waiting) return { label: '活动已结束', time: [] }
  if (!left) return undefined
  const { days, hours, minutes, seconds } = left
  return {
    label: new_status === LotteryPhase.coming ? '距活动开始：' : '距活动结束：',
    time: days || hours ? [[days, '天'], [hours, '小时']] : [[minutes, '分'], [seconds, '秒']],
  }
}

/** "颜色：蓝". */
export const specification = (list: { attr_group_name?: string; attr_name?: string }[] = [], between = ' ') =>
  list.map(({ attr_group_name, attr_name }) => `${attr_group_name}：${attr_name}`).join(between)
