// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { keepWithin, readPlace, settledPlace } from './button-place'

const room = { width: 750, height: 1334, head: 44, foot: 110 + 34, unit: 1 }

it('puts the button where the shop wants it', () => {
  expect(settledPlace({ share_right: '10', share_bottom: 70 }, room)).toEqual({ x: 600, y: 936 })
  expect(keepWithin(settledPlace({ share_right: 'x', share_bottom: '' }, room), room)).toEqual({ x: 586, y: 946 })
})

it.each([
  [{ x: -30, y: -9 }, { x: 0, y: 0 }],
  [{ x: 9999, y: 9999 }, { x: 610, y: 1006 }],
  [{ x: 300, y: 562 }, { x: 300, y: 562 }],
])('keeps the button in sight: %o', (place, kept) => {
  expect(keepWithin(place, room)).toEqual(kept)
})

it.each([['', undefined], [{ x: null, y: 3 }, undefined], [{ x: 1, y: 2, z: 3 }, { x: 1, y: 2 }]])('reads a stored place: %o', (stored, place) => {
  expect(readPlace(stored)).toEqual(place)
})
