// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { nameWidth } from './name-width'

const beside = { box_placed_style: 1, box_access_style: 'around', basic_left: 24, basic_center: 20, logo_size: 100, basic_top: 20, title_size: 32, gk_top: 240, gk_left: 500 } as const
const card = { box_placed_style: 3, box_access_style: 'down', basic_left: 24, basic_center: 20, logo_size: 80, basic_top: 10, title_size: 30, gk_top: 260, gk_left: 600 } as const

it.each([
  ['buttons at its height', beside, 332],
  ['buttons above it', { ...beside, gk_top: 30 }, 582],
  ['buttons just at the edge', { ...beside, gk_top: 228 }, 582],
  ['centred in a card', card, 402],
  ['numbers as text', { ...card, gk_top: '260', gk_left: '600' }, 402],
  ['no room at all', { ...card, gk_left: 100 }, 0],
])('leaves a shop\'s name its room: %s', (_, look, width) => {
  expect(nameWidth(look)).toBe(width)
})
