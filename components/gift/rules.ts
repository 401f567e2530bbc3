import { timeOf } from '@/core/base/time'
import type { GiftFacts, GiftGoods, GiftPackLine, GiftPlayType, GiftUserOrder, GiftView, GiftWish } from '@/core/records/gift'

// ---- Packing ----

/** Pieces, not lines. */
export const giftPieces = (lines: GiftPackLine[]) => lines.reduce((sum, { number }) => sum + number, 0)

/** Why a pack cannot be sent like this, or nothing. */
export function packFault(lines: GiftPackLine[], { type, open_time, open_num }: GiftWish): string | undefined {
  if (!giftPieces(lines)) return '请先挑选礼物'
  if (type === 'time_open') {
    if (!open_time) return '请选择开奖时间'
    if (!(timeOf(open_time) > Date.now())) return '开奖时间已过，请重新选择'
  }
  if (type === 'num_open' && !(open_num >= 1)) return '开奖人数至少1人'
  return undefined
}

// ---- Words ----

/** The name of a way to give; where a gift opens at once, receivers read another one than the sender. */
export function playLabel(type: GiftPlayType, isReceiver = false): string {
  if (type === 'direct_open') return isReceiver ? '直接领取' : '直接开奖'
  return type === 'time_open' ? '定时开奖' : '满人开奖'
}

/** What stands beside a gift's goods: label and value, in the order of the screen. */
export function factRows({ order_no, status, type, pay_time, open_time, open_num }: GiftFacts, isReceiver = false): [label: string, value: string][] {
  return [
    ...(order_no ? [['订单号：', order_no] as [string, string]] : []),
    ['付款时间：', pay_time],
    ['礼物玩法：', playLabel(type, isReceiver)],
    ...(type === 'time_open' ? [['开奖时间：', open_time] as [string, string]] : []),
    ...(type === 'num_open' ? [['开奖人数：', `满${open_num}人`] as [string, string]] : []),
    ['礼物状态：', status],
  ]
}

/** Heads the list of those who got something. */
export function winnersTitle({
  type,
  open_type,
  is_status,
  num,
  win_time,
  userOrder,
  winUser,
}: Omit<GiftView, 'open_type'> & { open_type: number | string }): string {
  if (type !== 'direct_open') return `共${userOrder.length}人参与 ${winUser.length}人中奖`
  if (![0, 1].includes(Number(open_type))) return ''
  if (is_status === 0) return `${num}份礼物${win_time}被抢光`
  return `${num}份礼物已被领取${Number(open_type) === 1 ? `${winUser.length}份` : ''}`
}

/** Heads the page of a gift. What friends can take at once is never drawn, whatever `open_status` says. */
export function viewCaption(
  { status, turn_no, address_status, open_status, type, open_time, open_num, win_goods_status }: GiftView,
  isSender: boolean,
): { big: string; small?: string } {
  if (open_status === 0 && type !== 'direct_open') {
    const small = type === 'time_open' ? open_time && `开奖时间：${open_time}` : open_num && `满${open_num}人开奖`
    return { big: isSender ? '等待开奖' : '参与成功，等待开奖', small: small || undefined }
  }
  if (address_status === 1) return { big: '恭喜你，收到一份礼物', small: '填写收货地址，礼物就会寄给你' }
  const canSend = isSender && turn_no && win_goods_status === 0
  return { big: status || (isSender ? '你送出的礼物' : '朋友送出的礼物'), small: canSend ? '把礼物送给朋友，对方填写地址即可收到' : undefined }
}

// ---- Pictures ----

/** The picture that stands for a gift: that of its goods, of their variant where it has one, or the one of large gifts. */
export const giftPicture = ({ is_big_gift, goods_info, cover_pic }: Pick<GiftView, 'is_big_gift' | 'goods_info' | 'cover_pic'>, big_gift_pic = '') =>
  (is_big_gift !== 0 && big_gift_pic) || goods_info?.pic_url || cover_pic

// ---- What can be done ----

/** Whether any of the goods can still be had. */
const isConvertible = (goods: Pick<GiftGoods, 'is_convert'>[]) => goods.some(({ is_convert }) => is_convert !== -1)

export type GiftAction = 'pass' | 'address' | 'pay' | 'receipt'
export const actionTexts: Record<GiftAction, string> = { pass: '转赠礼物', address: '填写地址', pay: '去支付', receipt: '确认收货' }

/** What a receiver can do with a gift. */
export function giftActions({
  status_num,
  notPayOrder,
  detail,
  turn_no,
}: Pick<GiftUserOrder, 'status_num' | 'notPayOrder' | 'detail' | 'turn_no'>): GiftAction[] {
  if (!isConvertible(detail)) return []
  const paying: GiftAction[] = notPayOrder ? ['pay'] : []
  if (status_num === 1) return notPayOrder ? paying : turn_no ? ['pass', 'address'] : ['address']
  return status_num === 2 ? [...paying, 'receipt'] : paying
}

/** What a gift's own page offers: to say where it goes, to send one as well, to hand its link on. */
export type ViewButton = 'address' | 'go' | 'share'

/** The last one is filled, one before it outlined. */
export function viewButtons(
  gift_status: number | string,
  { address_status, win_goods_status, turn_no }: Pick<GiftView, 'address_status' | 'win_goods_status' | 'turn_no'>,
): ViewButton[] {
  if (Number(gift_status) === 0) return !turn_no || [1, 3].includes(Number(win_goods_status)) ? ['go'] : ['go', 'share']
  if (address_status === 1) return ['address', 'go']
  return address_status === 0 ? ['go'] : []
}
