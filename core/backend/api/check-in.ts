import type { CheckInPage, CheckInResult, CheckInStatus } from '@/core/records/check-in'
import type { Flag } from '@/core/records/order'
import { post, record, route, type Changed } from './route'

/** The page as it is then, and what the step has brought. */
type Outcome = Changed<CheckInPage & { result: CheckInResult }>

/** Daily check-in. A second check-in on one day, or a second claim, gets the first answer again and brings nothing more. */
export const check_in = {
  index: record<unknown, CheckInPage>('check-in/index'),
  /** The days of a month on which the shopper has checked in. */
  days: route<{ year: number; month: number }, { list: string[] }>('check-in/days'),
  sign_in: post<unknown, Outcome>('check-in/sign-in'),
  award: post<{ status: CheckInStatus; day: number }, Outcome>('check-in/award'),
  remind: post<{ is_remind: Flag }>('check-in/remind'),
}
