import { dayAfter, today } from '@/core/forms/days'
import type { Summary, SummaryPictures } from '@/core/records/footprint'
import type { UserInfo } from '@/core/records/user'

export interface Words {
  text: string | number
  /** Figures stand out most, then names and days. */
  look?: 'figure' | 'strong'
  isMoney?: boolean
}

export interface SummaryCard {
  /** 1 to 8; only members have the seventh. */
  number: number
  ground: keyof SummaryPictures
  picture: keyof SummaryPictures
  lines: Words[][]
  /** The place of the line that has space around it. */
  free?: number
  /** The share of the card that the words take. */
  height?: string
}

const isMember = (user: UserInfo | null) => Number(user?.identity?.member_level) > 0 || user?.is_vip_card_user === 1

/** What the cards tell, in their order. The first one is all picture; words take its place. */
export function summaryCards({ summary, pictures }: Summary, mall: string, user: UserInfo | null): SummaryCard[] {
  // Of somebody who has bought nothing yet, some back ends leave out the sums, or tell nothing at all.
  const {
    day = 1, yesterday = dayAfter(today(), -1), pay_price = '0.00', pay_num = 0, highest_price = '0.00', coupon_num = 0,
    coupon_discount_price = '0.00', member_discount_price = '0.00', percentageRate = 0,
  } = summary ?? {}
  const strong = (text: string | number): Words => ({ text, look: 'strong' })
  const figure = (text: string | number): Words => ({ text, look: 'figure' })
  const money = (text: string | number): Words => ({ text, look: 'figure', isMoney: true })
  const until = [{ text: '截止到' }, strong(yesterday)]
  const cards: SummaryCard[] = [
    { number: 1, ground: 'open_bg', picture: 'index', lines: pictures?.index ? [] : [[strong(mall)], [strong('账单总结')]] },
    {
      number: 2,
      ground: 'day_bg',
      picture: 'day_icon',
      lines: [
        [{ text: '这是您在' }, strong(mall)],
        [{ text: '的第' }, figure(day), { text: '天' }],
      ],
    },
    {
      number: 3,
      ground: 'total_bg',
      picture: 'total',
      lines: [[{ text: `截止到${yesterday}` }], [{ text: '您在本店共消费' }], [money(pay_price)]],
    },
    { number: 4, ground: 'buy_bg', picture: 'buy', lines: [until, [{ text: '您在本店共购买' }, figure(pay_num), { text: '件商品' }]] },
    {
      number: 5,
      ground: 'high_bg',
      picture: 'high_icon',
      free: 1,
      height: '20%',
      lines: [until, [{ text: '您在本店的最高一次消费达到' }], [money(highest_price)]],
    },
    {
      number: 6,
      ground: 'coupon_bg',
      picture: 'coupon_icon',
      height: '21%',
      lines: [
        until,
        [{ text: '使用了' }, strong(coupon_num), { text: '张优惠券' }],
        [{ text: '共计节省了' }, money(coupon_discount_price)],
      ],
    },
    {
      number: 7,
      ground: 'member_bg',
      picture: 'member_icon',
      free: 1,
      height: '20%',
      lines: [until, [{ text: '您作为会员，比普通用户节省' }], [money(member_discount_price)]],
    },
    {
      number: 8,
      ground: 'buy_bg',
      picture: 'rate_icon',
      free: 0,
      lines: [[{ text: '您的消费力度高于本店铺' }], [figure(`${percentageRate}%`), { text: '的客户' }]],
    },
  ]
  return cards.filter(({ number }) => number !== 7 || isMember(user))
}
