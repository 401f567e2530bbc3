import { expect, test } from 'vitest'
import { branchesOf, depthOf, slotsOf, timeChoices } from './menu-choices'

test.each([
  [['09:00', '10:30'], 30, ['09:00', '09:30', '10:00', '10:30']],
  [['09:00', '10:00'], 25, ['09:00', '09:25', '09:50', '10:00']],
  [['09:00', '12:00'], 90, ['09:00', '10:30', '12:00']],
  [['09:00', '10:00'], 0, ['09:00', '10:00']],
  [['10:00', '09:00'], 30, []],
])('%j by %i', (period, step, slots) => {
  expect(slotsOf(period, step)).toEqual(slots)
})

test('periods give times together, and spans one after another', () => {
  const start_list = [{ time: ['09:00', '10:00'] }, { time: ['09:30', '10:20'] }]
  expect(timeChoices({ show_type: 'alone', limit_time: '30', start_list })).toEqual(['09:00', '09:30', '10:00', '10:20'])
  expect(timeChoices({ limit_time: 30, start_list })).toEqual(['09:00 - 09:30', '09:30 - 10:00', '09:30 - 10:00', '10:00 - 10:20'])
})

test('a list has a wheel for each level, three at most', () => {
  const list = [{ label: '蛋糕', child: [{ label: '六寸', child: [{ label: '奶油', child: [{ label: '太深' }] }] }] }, { label: '面包' }]
  const [cake, bread] = branchesOf(list)
  expect([depthOf(list), depthOf([{ label: '一' }]), depthOf([])]).toEqual([3, 1, 0])
  expect(cake!.children![0]!.children![0]).toEqual({ text: '奶油', value: '0-0-0' })
  expect(bread!.children).toEqual([])
})
