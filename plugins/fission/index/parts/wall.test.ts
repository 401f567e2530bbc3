import { expect, test } from 'vitest'
import type { FissionFriend, FissionReward } from '@/core/records/fission'
import { isGroup, isSlot, shortened, wallEntries } from './wall'

const first: FissionReward = { type: 0, is_exchange: 1 }
const stages = (...people: number[]): FissionReward[] => people.map((people_number) => ({ type: 1, is_exchange: -2, people_number }))
const wall = (number: number, people: number[], style = 1, friends: FissionFriend[] = []) =>
  wallEntries({ activity: { style, number }, first, rewards: stages(...people), friends })

/** "own 0-1[1] @2": the own packet, two places one column wide, the stage at two friends. */
const drawn = (list: ReturnType<typeof wall>) =>
  list
    .map((entry) => {
      if (isSlot(entry)) return `${entry.index}`
      if (!isGroup(entry)) return entry.type ? `@${entry.people_number}` : 'own'
      return `${entry.list[0]!.index}-${entry.list.at(-1)!.index}[${entry.number}]`
    })
    .join(' ')

test.each([
  [
    100, [2, 6, 19, 33, 37],
    'own 0-1[1] @2 2-5[2] @6 6-7[1] 8-17[5] 18-18[1] @19 19-22[2] 23-32[5] @33 33-36[3] @37 37-42[3] '
    + '43-52[5] 53-62[5] 63-72[5] 73-82[5] 83-92[5] 93-98[5]',
  ],
  [10, [3, 6], 'own 0-2[3] @3 3-5[3] @6 6-8[3]'],
  [20, [], 'own 0-5[3] 6-15[5] 16-18[5]'],
  [2, [], 'own 0-0[3]'],
  [10, [0, 0], 'own @0 @0 0-7[4] 8-8[5]'],
  [7, [6], 'own 0-5[3] @6'],
  [5, [8], 'own 0-5[3] 6-7[1] @8'],
])('a wall of %d with stages at %j', (number, people, expected) => {
  expect(drawn(wall(number, people))).toBe(expected)
})

test('every row of a staged wall is full', () => {
  for (let seed = 1; seed < 400; seed++) {
    const people = [1 + (seed % 7), 9 + ((seed * 13) % 29), 40 + ((seed * 5) % 41)]
    const list = wall(people[2]! + 2 + (seed % 17), people)
    let row = 0
    for (const entry of list) {
      row += isGroup(entry) ? entry.number : 2
      expect(row, drawn(list)).toBeLessThanOrEqual(5)
      row %= 5
    }
    expect(row, drawn(list)).toBe(0)
  }
})

test('friends fill their places in turn; those beyond the wall are not shown', () => {
  const friends = ['甲', '乙', '丙'].map((nickname): FissionFriend => ({ nickname, avatar: '', status: 'balance', real_reward: '1.00' }))
  expect(drawn(wall(3, [], 2, friends))).toBe('own 0 1')
  const [, group] = wall(6, [2], 1, friends)
  expect(isGroup(group!) && group.list.map(({ is_exchange, reward }) => [is_exchange, reward?.nickname])).toEqual([[1, '甲'], [1, '乙']])
  expect(wallEntries({ activity: { style: 2, number: 3 }, rewards: [], friends })).toHaveLength(2)
})

test.each([
  ['first', '1234.56', '1234...'],
  ['first', '1000.00', '1000.00'],
  ['friend', '12345.67', '123...'],
  ['friend', '1000.01', '100...'],
  ['stage', '1234.56', '1234.56'],
  ['stage', '12345.67', '1234...'],
  ['opened', '12345.67', '12345...'],
  ['opened', '10000.00', '10000.00'],
] as const)('%s writes %s as %s', (place, amount, text) => {
  expect(shortened[place](amount)).toBe(text)
})
