import postcss from 'postcss'
import { expect, test } from 'vitest'
import { styleSteps } from './build'

const built = (css: string) => postcss(styleSteps).process(css, { from: undefined }).css.replace(/\s+/g, ' ')

test.each([
  ['i { width: 25rpx; }', 'i { width: 0.25rem; }'],
  ['i { rotate: 45deg; top: 0; translate: -50% calc(1px - 2px); }', 'i { top: 0; transform: translate(-50%, calc(1px - 2px)) rotate(45deg); }'],
  ['i { transition: scale 1s, opacity 1s; }', 'i { transition: transform 1s, opacity 1s; }'],
  ['i { transform: rotate(1turn); }', 'i { transform: rotate(1turn); }'],
  ['i { max-height: 80dvh; }', 'i { max-height: 80vh; max-height: 80dvh; }'],
  ['i { width: 9svw; background: url(a2.svg); }', 'i { width: 9vw; width: 9svw; background: url(a2.svg); }'],
  ['i { contain-intrinsic-size: auto 9px; }', 'i { contain-intrinsic-size: 9px; contain-intrinsic-size: auto 9px; }'],
  ['i { overflow: clip; }', 'i { overflow: hidden; }@supports (overflow: clip) {i { overflow: clip; } }'],
  [
    'i { color: red; height: calc(9dvh - var(--a)); }',
    'i { color: red; height: calc(9vh - var(--a)); }@supports (height: 1dvh) {i { height: calc(9dvh - var(--a)); } }',
  ],
])('older phones understand %s', (css, expected) => expect(built(css)).toBe(expected))

test('what older phones would pass over is refused', () => {
  expect(() => built('a:has(b) { color: red; }')).toThrow('Use a class')
  expect(() => built('a { color: color-mix(in srgb, red, blue); }')).toThrow('color-mix')
  expect(() => built('a { grid-template-rows: subgrid; }')).toThrow('subgrid')
  expect(() => built('a { width: 50cqw; }')).toThrow('container')
  expect(() => built('@layer page { a { color: red; } }')).toThrow('@layer')
  expect(built('@supports selector(:has(a)) { a:has(b) { color: red; } }')).toContain('a:has(b)')
})

test('figures that have a name in the palette are refused', () => {
  expect(() => built('a { z-index: 100; }')).toThrow('--layer')
  expect(() => built('a { border: 1px solid #FF4544; }')).toThrow('--red')
  expect(built(':root { --red: #ff4544; } a { z-index: 9; }')).toContain('z-index: 9')
})
