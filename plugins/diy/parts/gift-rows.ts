import type { FormGifts } from '@/core/records/form'

/** What a submit has brought, one row a kind; what it did not bring has none. */
export function giftRows(gifts: FormGifts): { label: string; lines: string[] }[] {
  const { send_balance, send_integral, send_member_name, send_coupon_list = [], send_card_list = [], send_scratch, send_pond } = gifts
  return [
    { label: '赠送金额', lines: Number(send_balance) > 0 ? [`${send_balance}元`] : [] },
    { label: '赠送积分', lines: Number(send_integral) > 0 ? [`${send_integral}积分`] : [] },
    { label: '赠送会员', lines: send_member_name ? [send_member_name] : [] },
    { label: '赠送优惠券', lines: send_coupon_list.map(({ send_num, name }) => `${send_num}张${name}`) },
    { label: '赠送卡券', lines: send_card_list.map(({ num, name }) => `${num}张${name}`) },
    { label: '赠送抽奖机会', lines: Number(send_scratch) > 0 ? [`刮刮卡抽奖机会${send_scratch}次`] : [] },
    { label: '赠送抽奖机会', lines: Number(send_pond) > 0 ? [`九宫格抽奖机会${send_pond}次`] : [] },
  ].filter(({ lines }) => lines.length)
}
