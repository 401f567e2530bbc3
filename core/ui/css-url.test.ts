import { expect, it } from 'vitest'
import { cssUrl } from './css-url'

it('quotes picture addresses for CSS', () => {
  expect(cssUrl('https://a.test/1.png")} body{display:none')).toBe('url("https://a.test/1.png%22)} body{display:none")')
  expect(cssUrl('')).toBe('none')
})
