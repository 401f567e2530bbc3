import { saleTime, type Activity } from './activity'

/** Seckill: low prices for an hour or two, in rounds. */
export const miaosha: Activity = {
  name: '秒杀',
  page: '/plugins/miaosha/goods/goods',
  index: '/plugins/miaosha/advance/advance',
  card: { row: { isTall: true } },
  block: { isOutlined: true, isNamedByTime: true, period: saleTime },
  strip: {
    name: '整点秒杀',
    picture: 'icon_home_miaosha',
    hasCrossedOut: true,
    period: ({ open_date, start_time, end_time }) => (open_date ? { start: start_time, end: end_time } : undefined),
  },
}
