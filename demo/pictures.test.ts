import { describe, expect, it } from 'vitest'
import { picture, readPicture } from './pictures'

const read = (address: string) => readPicture(new URL(address, 'http://shop'))

describe('the address of a picture', () => {
  it('comes back as it was written', () => {
    expect(read(picture({ of: '🍊', bg: 'peach', view: 'pair', hue: 120 }))).toMatchObject({
      of: ['1f34a'], bg: 'peach', view: 'pair', hue: 120, w: 750,
    })
    expect(read(picture({ of: ['⌨️', '🖱️'], title: '满 99 减 10 & 包邮' }))).toMatchObject({
      of: ['2328', '1f5b1'], title: '满 99 减 10 & 包邮',
    })
  })

  it.each(['/demo-media/ffff.webp', '/demo-media/../package.webp', '/demo-media/1f34a.html', '/static/1f34a.webp'])(
    'refuses %s', (address) => expect(read(address)).toBeUndefined(),
  )

  it('caps sizes and falls back from unknown words', () => {
    expect(read('/demo-media/1f34a.webp?w=99999&h=-4&hue=much&bg=constructor&view=__proto__')).toMatchObject({
      w: 1500, h: 50, hue: 0, bg: 'cream', view: 'single',
    })
  })
})
