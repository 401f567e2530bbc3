/*
 * Draws the pictures around applications for region agents and shareholders as SVG, put together
 * from text and emoji. Small helpers each return one finished picture, and the exported object
 * calls them once, when the module loads, with the colours and words of each plugin.
 */
import { svg } from '../drawing'
import { thing } from '../pictures'

const fonts = 'PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif'
/**
 * The text goes into the markup as it is, so it must not contain characters such as < or &. Its y
 * is the baseline, and more takes further attributes.
 */
const drawText = (text: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" font-family="${fonts}" ${more}>${text}</text>`

/** What is promised, with two things at the right. */
const banner = (from: string, to: string, title: string, subtitle: string, back: string, front: string) =>
  svg(750, 300, [
    `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs>`,
    '<rect width="750" height="300" fill="url(#g)"/><g fill="#fff" opacity=".1"><circle cx="600" cy="130" r="190"/><circle cx="30" cy="290" r="110"/></g>',
    drawText(title, 48, 138, 52, 'font-weight="700" fill="#fff"'),
    drawText(subtitle, 48, 192, 28, 'fill="#fff" opacity=".92"'),
    thing(back, 590, 140, 220),
    thing(front, 672, 226, 104),
  ].join(''))

/** The way from an application to the first dividend. */
const steps = (colour: string) =>
  svg(750, 250, [
    `<path d="M165 88h420" stroke="${colour}" stroke-width="3" stroke-dasharray="3 11" stroke-linecap="round" opacity=".5"/>`,
    ...['提交申请', '商城审核', '开始分红'].map((step, at) => {
      // Centres fall at 125, 375 and 625, the middles of three equal parts of 750. The dotted line
      // from 165 to 585 thus starts and stops just outside the outer circles.
      const x = 125 + at * 250
      // The baseline lies 12 below the circle's centre at 88, so the digit looks centred.
      const number = drawText(String(at + 1), x, 100, 34, 'font-weight="700" fill="#fff" text-anchor="middle"')
      return `<circle cx="${x}" cy="88" r="36" fill="${colour}"/>${number}${drawText(step, x, 168, 27, 'fill="#666" text-anchor="middle"')}`
    }),
  ].join(''))

const cheer = (emoji: string) => svg(240, 240, thing(emoji, 120, 120, 220))

/** What the plugins of region agents and of shareholders show around an application, and when somebody has come a step further. */
export const agentPictures = {
  region: {
    banner: banner('#5b8def', '#3f6fd8', '成为区域代理', '片区里卖出的每一单，都有分红', '🗺️', '📍'),
    foot: steps('#4a7be0'),
    get: cheer('🎉'),
  },
  stock: {
    banner: banner('#ff8a66', '#f4413f', '成为股东', '商城卖得越多，分红越多', '📈', '🪙'),
    foot: steps('#f4564b'),
    get: cheer('🎉'),
    max: cheer('👑'),
    success: cheer('🎊'),
  },
}
