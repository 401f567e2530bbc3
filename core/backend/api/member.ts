import type { MemberCenter, MemberGrade } from '@/core/records/member'
import { post, route } from './route'

export const member = {
  index: route<unknown, MemberCenter>('member/index'),
  /** All levels, the lowest first, and the shopper's own. */
  levels: route<unknown, { list: MemberGrade[]; level: number }>('member/levels'),
  /** Makes a payment for a level; the same one until it is paid. */
  buy: post<{ level: number | string }, { pay_id: number }>('member/buy'),
}
