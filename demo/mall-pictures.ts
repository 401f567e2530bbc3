import type { PictureGroups } from '@/core/records/mall'
import { paint } from './media'

// Pictures that a mall configures once and its lists use everywhere.

const words = (text: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" text-anchor="middle" dominant-baseline="central" font-family="PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif" ${more}>${text}</text>`

const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`

const over = (width: number, height: number) =>
  svg(width, height, `<rect width="${width}" height="${height}" fill="#5b5f66" opacity=".86"/>${words('活动已结束', width / 2, height / 2, height * 0.42, 'fill="#fff"')}`)

const name = (text: string) => svg(120, 56, words(text, 60, 28, 28, 'fill="#fff" font-weight="700"'))

/** Lines on a round button. */
const sign = (path: string) =>
  svg(60, 60, `<g fill="none" stroke="#fff" stroke-width="3.6" stroke-linecap="round" stroke-linejoin="round">${path}</g>`)

const groups: Record<string, Record<string, string>> = {
  mall: {
    binding: svg(240, 240, '<circle cx="120" cy="120" r="120" fill="#fff0ef"/><rect x="80" y="48" width="80" height="144" rx="14" fill="#fff" stroke="#ff4544" stroke-width="5"/><path d="M110 177h20M101 113l14 14 26-27" fill="none" stroke="#ff4544" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>'),
    plugins_out: svg(300, 300, `<circle cx="150" cy="150" r="74" fill="#000" opacity=".52"/><circle cx="150" cy="150" r="66" fill="none" stroke="#fff" stroke-width="2" opacity=".7"/>${words('已售罄', 150, 150, 36, 'fill="#fff" letter-spacing="2"')}`),
  },
  goods: {
    cart: sign('<path d="M13 17h6l5 20h18l5-14H21"/><circle cx="27" cy="44" r="1.6"/><circle cx="40" cy="44" r="1.6"/>'),
    add: sign('<path d="M30 18v24M18 30h24"/>'),
  },
  diy: {
    small_end: over(341, 56),
    middle_end: over(223, 52),
    big_end: over(208, 52),
    ...Object.fromEntries(
      Object.entries({ flash_sale: '限时', miaosha: '秒杀', advance: '预售', pintuan: '拼团', pick: '任选', bargain: '砍价' }).flatMap(([key, text]) => [
        [key, name(text)],
        [`${key}_end`, over(702, 80)],
      ]),
    ),
  },
}

/** Their addresses, as the mall's configuration lists them. */
export const mallPictures: PictureGroups = Object.fromEntries(
  Object.entries(groups).map(([group, pictures]) => [
    group,
    Object.fromEntries(Object.keys(pictures).map((key) => [key, `/demo-media/mall/${group}/${key}.svg`])),
  ]),
)

paint((url, response) => {
  const [, group = '', key = ''] = /^\/demo-media\/mall\/(\w+)\/(\w+)\.svg$/.exec(url.pathname) ?? []
  const picture = Object.hasOwn(groups, group) && groups[group]![key]
  if (!picture) return false
  response.setHeader('content-type', 'image/svg+xml')
  response.setHeader('cache-control', 'max-age=3600')
  response.end(picture)
  return true
})
