import type { Activity } from './activity'

/** Reservation: bought now, used at the shop. */
export const booking: Activity = {
  name: '预约',
  page: '/plugins/book/goods/goods',
  index: '/plugins/book/index/index',
  search: 'book',
  strip: { name: '在线预约', picture: 'icon_home_booking' },
}
