import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'
import sharp from 'sharp'
import { safe } from './desk'
import { paint } from './media'

// The demo's "photographs": small 3D pictures on a lit backdrop, drawn when they are asked for.

const assets = join(dirname(createRequire(import.meta.url).resolve('@lobehub/fluent-emoji-3d/package.json')), 'assets')

/** The files' names by emoji; variation selectors are written in some names and not in others. */
const codes = new Map(
  readdirSync(assets).map((file) => {
    const code = file.replace('.webp', '')
    return [code.replaceAll('-fe0f', ''), code]
  }),
)

/** One thing as it is, to be set into other drawings. */
export const artwork = (emoji: string) =>
  `data:image/webp;base64,${readFileSync(join(assets, `${codes.get(codeOf(emoji))}.webp`)).toString('base64')}`

/** The same at its place in a drawing. */
export const thing = (emoji: string, x: number, y: number, size: number, turn = 0) =>
  `<image href="${artwork(emoji)}" x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}" transform="rotate(${turn} ${x} ${y})"/>`

/** From the light behind the goods to the floor's edge, and a colour for text. */
const backdrops = {
  peach: ['#fff6ef', '#ffd9c0', '#b4552a'],
  cream: ['#fffdf6', '#f6e7c8', '#8a6420'],
  butter: ['#fffceb', '#ffe699', '#93650a'],
  mint: ['#f4fdf7', '#c4ead3', '#24704a'],
  sage: ['#f7faf2', '#d3dfc3', '#54693a'],
  sky: ['#f4faff', '#c3def6', '#2a5f95'],
  lilac: ['#faf7ff', '#dcd0f5', '#63469c'],
  rose: ['#fff6f8', '#fbcfd9', '#a93a57'],
  sand: ['#fcf9f5', '#e6d8c7', '#75573a'],
  stone: ['#fbfbfc', '#dcdfe4', '#4b5260'],
}
export type Backdrop = keyof typeof backdrops

/** Where the things stand, in a square of 750: middle, floor line, size, turn. The last stands in front. */
const views = {
  single: [[375, 610, 480, 0]],
  pair: [[260, 540, 360, -6], [480, 625, 400, 5]],
  group: [[195, 550, 300, -8], [555, 550, 300, 8], [375, 650, 380, 0]],
  close: [[400, 800, 760, -8]],
  icon: [[375, 640, 540, 0]],
}
export type View = keyof typeof views

export interface Picture {
  /** The emoji that stands for the goods; several stand side by side. */
  of: string | string[]
  bg?: Backdrop
  view?: View
  /** Turns the colours, 0 to 360; `vivid` and `light` change their strength, in per cent. */
  hue?: number
  vivid?: number
  light?: number
  w?: number
  h?: number
  /** Words make it a banner, with the goods at its right. */
  title?: string
  subtitle?: string
}

const codeOf = (emoji: string) =>
  [...emoji].map((sign) => sign.codePointAt(0)!.toString(16).padStart(4, '0')).filter((code) => code !== 'fe0f').join('-')

/** The address of a picture. */
export function picture({ of, ...look }: Picture): string {
  const name = [of].flat().map(codeOf).join('_')
  const query = new URLSearchParams(Object.entries(look).map(([key, value]) => [key, String(value)]))
  return `/demo-media/${name}.webp${query.size ? `?${query}` : ''}`
}

type Shot = Required<Omit<Picture, 'of'>> & { of: string[] }

/** Reads a picture's address; nothing for a picture that does not exist. */
export function readPicture(url: URL): Shot | undefined {
  const [, names] = /^\/demo-media\/([\da-f_-]+)\.webp$/.exec(url.pathname) ?? []
  const of = names?.split('_').slice(0, 3) ?? []
  if (!of.length || !of.every((code) => codes.has(code))) return
  const ask = url.searchParams
  const number = (key: string, from: number, to: number, otherwise: number) => {
    const value = Number(ask.get(key) ?? NaN)
    return Number.isFinite(value) ? Math.min(to, Math.max(from, value)) : otherwise
  }
  const oneOf = <Key extends string>(key: string, of: Record<Key, unknown>, otherwise: Key) => {
    const value = ask.get(key) ?? ''
    return Object.hasOwn(of, value) ? (value as Key) : otherwise
  }
  return {
    of,
    bg: oneOf('bg', backdrops, 'cream'),
    view: oneOf('view', views, 'single'),
    hue: number('hue', 0, 360, 0),
    vivid: number('vivid', 0, 200, 100),
    light: number('light', 30, 170, 100),
    w: number('w', 50, 1500, 750),
    h: number('h', 50, 1500, 750),
    title: (ask.get('title') ?? '').slice(0, 20),
    subtitle: (ask.get('subtitle') ?? '').slice(0, 30),
  }
}

/** One thing, cut to its outline so that it stands on the floor. */
async function cutOut(code: string, { hue, vivid, light }: Shot) {
  const file = sharp(join(assets, `${codes.get(code)}.webp`)).trim({ background: '#0000', threshold: 20 })
  if (hue || vivid !== 100 || light !== 100) file.modulate({ hue: Math.round(hue), saturation: vivid / 100, brightness: light / 100 })
  // The renderer reads no WebP.
  const { data, info } = await file.png({ compressionLevel: 1 }).toBuffer({ resolveWithObject: true })
  return { href: `data:image/png;base64,${data.toString('base64')}`, ratio: info.width / info.height }
}

async function draw(shot: Shot): Promise<string> {
  const { w, h, bg, view, title, subtitle } = shot
  const [glow, edge, ink] = backdrops[bg]
  const cutOuts = await Promise.all(shot.of.map((code) => cutOut(code, shot)))
  const places = shot.of.length > 1 ? views[shot.of.length === 2 ? 'pair' : 'group'] : views[view]
  const unit = ((title ? 1.15 : 1) * Math.min(w, h)) / 750
  const left = title ? w - 760 * unit : (w - 750 * unit) / 2
  const top = title ? h * 0.94 - 650 * unit : (h - 750 * unit) / 2
  const things = places.map(([x, floor, size, turn], index) => {
    const { href, ratio } = cutOuts[index % cutOuts.length]!
    const wide = ratio > 1 ? size! : size! * ratio
    const high = wide / ratio
    const ground = floor! - (ratio > 1 ? (size! - high) * 0.35 : 0)
    return `<ellipse cx="${x}" cy="${ground - 4}" rx="${wide * 0.56}" ry="${wide * 0.085}" fill="url(#shade)"/>
<image href="${href}" x="${x! - wide / 2}" y="${ground - high}" width="${wide}" height="${high}" transform="rotate(${turn} ${x} ${ground - high / 2})"/>`
  })
  const size = Math.min(h * 0.2, (w - h * 1.25) / Math.max(4, title.length))
  const words =
    title
    && `<g fill="${ink}" font-family="PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif">
<text x="${h * 0.14}" y="${h * 0.5}" font-size="${size}" font-weight="700">${safe(title)}</text>
<text x="${h * 0.14}" y="${h * 0.5 + size}" font-size="${size * 0.5}" opacity=".75">${safe(subtitle)}</text></g>`
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="0 0 ${w} ${h}">
<defs>
<radialGradient id="light" cx="${title ? 0.74 : 0.5}" cy=".4" r=".85"><stop offset="0" stop-color="${glow}"/><stop offset="1" stop-color="${edge}"/></radialGradient>
<linearGradient id="floor" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#fff" stop-opacity="0"/><stop offset=".3" stop-color="#fff" stop-opacity=".34"/><stop offset="1" stop-color="#fff" stop-opacity=".06"/></linearGradient>
<radialGradient id="shade"><stop offset="0" stop-color="${ink}" stop-opacity=".42"/><stop offset=".55" stop-color="${ink}" stop-opacity=".2"/><stop offset="1" stop-color="${ink}" stop-opacity="0"/></radialGradient>
</defs>
<rect width="${w}" height="${h}" fill="url(#light)"/>
<rect y="${h * 0.62}" width="${w}" height="${h * 0.38}" fill="url(#floor)"/>
<g transform="translate(${left} ${top}) scale(${unit})">${things.join('')}</g>${words}</svg>`
}

const drawn = new Map<string, Promise<Buffer>>()

const develop = async (shot: Shot) => sharp(Buffer.from(await draw(shot))).webp({ quality: 80, effort: 4 }).toBuffer()

paint(async (url, response) => {
  const shot = readPicture(url)
  if (!shot) return false
  const key = JSON.stringify(shot)
  if (!drawn.has(key)) {
    if (drawn.size > 800) drawn.clear()
    drawn.set(key, develop(shot))
  }
  const bytes = await drawn.get(key)!
  response.setHeader('content-type', 'image/webp')
  response.setHeader('cache-control', 'max-age=3600')
  response.end(bytes)
  return true
})
