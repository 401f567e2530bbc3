import type { Activity } from './activity'

/** Reservation: bought now, used at the shop. */
export const booking: Activity = {
  name: '预约',
  page: '/plugins/book/goods/goods',
  search: 'book',
  strip: { name: '在线预约', url: '/plugins/book/index/index', picture: 'icon_home_booking' },
}
