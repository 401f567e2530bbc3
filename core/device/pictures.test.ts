import { expect, it } from 'vitest'
import { fitPicture, uploadType } from './pictures'

it.each([
  ['a small picture', 800, 600, 800, 600],
  ['a phone photo', 4000, 3000, 2309, 1732],
  ['a long screenshot', 1080, 20000, 442, 8192],
  ['a hair line', 20000, 1, 8192, 1],
])('fits %s', (_, width, height, fitWidth, fitHeight) => {
  expect(fitPicture(width, height)).toEqual({ width: fitWidth, height: fitHeight })
})

it.each([
  ['image/heic', 'image/jpeg'],
  ['image/jpeg', 'image/jpeg'],
  ['', 'image/jpeg'],
  ['image/png', 'image/png'],
  ['image/gif', 'image/png'],
])('sends %s as %s', (type, expected) => expect(uploadType(type)).toBe(expected))
