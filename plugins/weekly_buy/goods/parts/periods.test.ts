import { expect, test } from 'vitest'
import type { SkuRow } from '@/core/records/goods'
import type { DeliveryOption, WeeklySetting } from '@/core/records/weekly-buy'
import { issuePrice, issuesTotal, leastTime, optionOn, shownOptions } from './periods'

const days = (count: number) => Array.from({ length: count }, (_, at) => at + 1)
const setting = (more: object) => ({ week_type: 1, type_list: [], ...more }) as unknown as WeeklySetting
const week = { least_time: '周六起送' } as DeliveryOption

test.each([
  ['weekly', 5, days(7), week, '周六起送'],
  ['nothing chosen yet', 5, days(7), undefined, undefined],
  ['five days a month', 6, days(5), week, '周六起送'],
  ['six days a month', 6, days(6), week, undefined],
  ['another rhythm', 7, days(1), week, undefined],
  ['days unknown', 1, null, week, undefined],
])('the first delivery: %s', (_, week_type, type_list, chosen, text) => {
  expect(leastTime(setting({ week_type, type_list }), chosen)).toBe(text)
})

test('eight days need a page', () => {
  expect([7, 8].map((count) => shownOptions(setting({ list: days(count) }))?.length)).toEqual([7, undefined])
  expect(shownOptions(setting({ list: [] }))).toBeUndefined()
})

test('members pay their own price for each issue, and all issues at once', () => {
  const row = { id: 1, price: '29.90', price_member: '0.00' } as SkuRow
  expect([0, 1].map((level) => issuePrice([row], row, level))).toEqual(['29.90', '0.00'])
  expect(issuePrice([row], null, 0)).toBeUndefined()
  expect([issuesTotal('29.90', 3, 7), issuesTotal('29.90', 3, 0), issuesTotal(undefined, 1, 4)]).toEqual(['627.90', '89.70', '0.00'])
})

test('a day of the month finds its option by what that says, then by its key, and stands for itself without one', () => {
  const named = [{ week_key: '1', week_val: '每月13号起' }, { week_key: '13', week_val: '20日' }]
  const keyed = [{ week_key: '13', week_val: '月中' }]
  expect([named, keyed, undefined].map((list) => optionOn(13, list))).toEqual([named[0], keyed[0], { week_key: '13', week_val: '13号' }])
})
