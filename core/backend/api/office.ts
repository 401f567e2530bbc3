import type { ListPage } from '@/core/records/list'
import type { Choice, OfficeFigures, OfficeHome, OfficeOrder, OfficeSearch } from '@/core/records/office'
import { route } from './route'

type One = { id: number | string }

/** What the mall's owner and each merchant can do in their back offices, with routes of their own. */
export const officeRoutes = (group: 'app_admin' | 'mch') => ({
  order_list: route<OfficeSearch, ListPage<OfficeOrder>>(`${group}/order-list`),
  order_detail: route<One, OfficeOrder>(`${group}/order-detail`),
})

/** What only the mall's owner does. */
export const app_admin = {
  ...officeRoutes('app_admin'),
  index: route<unknown, OfficeHome>('app_admin/index'),
  /** `num`: 1 today, 2 yesterday, 3 the last seven days, 4 the last thirty. */
  figures: route<{ num: number }, OfficeFigures>('app_admin/figures'),
  /** `date`: 0 today, 1 yesterday, 2 the last seven days, 3 the last thirty. */
  chart: route<{ date: number; pay: Choice['id']; plugin: Choice['id'] }, { list: { name: string; value: number }[] }>('app_admin/chart'),
}
