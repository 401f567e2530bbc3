import { expect, test } from 'vitest'
import type { UserBlock } from '@/core/records/user-center'
import { userLayout } from './user-layout'

const block = (more: Partial<UserBlock>): UserBlock => ({ bg_style: 1, bg_height: 0, top_style: 1, top_size: 80, top_margin: 0, ...more })

test.each<[string, Partial<UserBlock>, object]>([
  ['the colour loses what the real head is lower than the design\'s', { bg_height: 400 }, { groundHeight: 352, height: 352, rowHeight: 88 }],
  ['a low ground leaves room for the person', { bg_height: '300' }, { groundHeight: 252, height: 328 }],
  ['centred, at the top', { top_style: 2, top_size: 120 }, { rowHeight: 230, height: 328 }],
  ['centred, with a margin that lowers the row past the ground', { top_style: 2, top_size: 120, top_margin: 10 }, { rowTop: 138, height: 368 }],
  [
    'a card that holds the address button',
    { top_style: 3, top_size: 100, top_margin: 40, address: { status: 1, mode: 1, top_margin: 150 } },
    { rowHeight: 206, height: 394 },
  ],
])('%s', (_, more, expected) => {
  expect(userLayout(block(more))).toMatchObject(expected)
})
