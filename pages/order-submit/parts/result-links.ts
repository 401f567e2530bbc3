import { unescapeValue } from '@/core/screens/address'

const ORDERS = '/pages/order/index/index?status=0'
const COMMUNITY = '/plugins/community/order/order'

const isPage = (url: string) => /^\/(pages|plugins)\//.test(url)

/** Where "查看订单" leads; addresses that are no pages of the mall lead to its own order list. */
export function orderPageOf(asked: string | undefined): { url: string; isCommunity: boolean } {
  const url = unescapeValue(asked || ORDERS)
  const isCommunity = url.split('?')[0] === COMMUNITY
  return { url: isCommunity ? `${COMMUNITY}?is_user=1` : isPage(url) ? url : ORDERS, isCommunity }
}

/** The reply's own order page wins over the one of the address. */
export const orderPage = (asked: string, answered?: string) => (answered && isPage(answered) ? answered : asked)

const lotteries: Record<string, string> = { pond: '九宫格', scratch: '刮刮卡' }
export const lotteryText = ({ give_type, send_num }: { give_type: string; send_num: number }) => `恭喜你获得${send_num}次${lotteries[give_type] ?? ''}抽奖`
