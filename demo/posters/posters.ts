import { readFile } from 'node:fs/promises'
import type { ServerResponse } from 'node:http'
import { join, resolve } from 'node:path'
import sharp from 'sharp'
import { visitor } from '../account/users'
import { safe } from '../desk'
import type { Session } from '../frame'
import { mallFace } from '../config/mall'
import { paint, servePicture } from '../media'

// Draws posters, the pictures that visitors send to their friends. A poster is a list of parts, the lowest first;
// lengths are in 1/750 of its width.

export interface Box {
  x: number
  y: number
  w: number
  h: number
  /** Radius of the corners. */
  r?: number
}

/** Who shares the poster; guests share in the mall's name. */
export function sharer(session: Session) {
  const { id, nickname, avatar } = visitor(session) ?? { id: 0, ...mallFace(session) }
  return { id, nickname, avatar }
}

/** The address that a poster's code holds. It names the member who shared it, and opens on the phone that scans it. */
export function posterLink(route: string, session: Session) {
  const { id } = sharer(session)
  return `${session.host}/?#${route}${id ? `${route.includes('?') ? '&' : '?'}user_id=${id}` : ''}`
}

// Shapes

export const drawBox = ({ x, y, w, h, r = 0 }: Box, fill: string, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" ${more}/>`

/** Cuts parts to a box with round corners. */
export function cutToBox(box: Box, ...parts: string[]) {
  const id = `cut-${box.x}-${box.y}-${box.w}-${box.h}`
  return `<clipPath id="${id}">${drawBox(box, '#000')}</clipPath><g clip-path="url(#${id})">${parts.join('')}</g>`
}

/** The poster's colour, or a gradient that grows into it. */
export const drawGround = (colour: string, isGradient = false, h = 1334) =>
  isGradient
    ? `<linearGradient id="ground" x2="0" y2="1"><stop stop-color="${colour}" stop-opacity=".6"/><stop offset="1" stop-color="${colour}"/></linearGradient>${drawBox({ x: 0, y: 0, w: 750, h }, 'url(#ground)')}`
    : drawBox({ x: 0, y: 0, w: 750, h }, colour)

// Pictures

/** The bytes of one of the demo's own pictures. */
async function load(address: string, session: Session): Promise<Buffer | undefined> {
  if (address.startsWith('data:')) return Buffer.from(address.slice(address.indexOf(',') + 1), 'base64')
  const url = new URL(address, session.host)
  if (url.pathname.startsWith('/static/')) return readFile(join('public', url.pathname)).catch(() => undefined)
  let bytes: Buffer | undefined
  const response = { req: { headers: {} }, setHeader() {}, end: (content: Buffer | string) => void (bytes = Buffer.from(content)) }
  await servePicture(url, response as unknown as ServerResponse, session)
  return bytes
}

/** Pixels for each unit: sharp on any phone, and still quickly sent. */
const DENSITY = 1.5

/** A picture that fills its box; a grey field where it is missing. */
export async function drawPhoto(address: string, box: Box, session: Session, fit: 'cover' | 'contain' = 'cover'): Promise<string> {
  const source = await load(address, session)
  const [width, height] = [box.w, box.h].map((length) => Math.round(length * DENSITY))
  const bytes = source?.length && (await sharp(source).resize({ width, height, fit, background: '#0000' }).png({ compressionLevel: 1 }).toBuffer().catch(() => undefined))
  if (!bytes) return drawBox(box, '#f2f3f5')
  const image = `<image href="data:image/png;base64,${bytes.toString('base64')}" x="${box.x}" y="${box.y}" width="${box.w}" height="${box.h}"/>`
  return box.r ? cutToBox(box, image) : image
}

export const drawPortrait = (address: string, x: number, y: number, size: number, session: Session) =>
  drawPhoto(address, { x, y, w: size, h: size, r: size / 2 }, session)

// Words

/** About as wide as the sign is in most fonts, in parts of its height. */
const signWidth = (sign: string) => (/[\u2e80-\uffff]|[^\0-\uffff]/u.test(sign) ? 1 : /[ .,:;'|il-]/.test(sign) ? 0.3 : /[A-Zmw@%]/.test(sign) ? 0.7 : 0.56)
export const textWidth = (text: string, size: number) => [...text].reduce((sum, sign) => sum + signWidth(sign), 0) * size

/** Breaks a text into lines; what does not fit into the last one ends in "…". */
function breakLines(text: string, size: number, width: number, most: number): string[] {
  const lines = ['']
  for (const sign of text) {
    const line = lines.at(-1)!
    if (textWidth(line + sign, size) <= width) lines[lines.length - 1] += sign
    else if (lines.length < most) lines.push(sign.trim())
    else {
      const kept = [...line]
      while (textWidth(`${kept.join('')}…`, size) > width) kept.pop()
      lines[lines.length - 1] = `${kept.join('')}…`
      break
    }
  }
  return lines
}

export interface Type {
  /** The left edge, or the middle of centred words. */
  x: number
  /** The upper edge of the first line. */
  y: number
  size: number
  colour?: string
  weight?: number
  isCentred?: boolean
  /** Where lines break. */
  width?: number
  lines?: number
  /** In parts of the size. */
  lineHeight?: number
  more?: string
}

const FONTS = 'Noto Sans CJK SC, Source Han Sans SC, PingFang SC, Microsoft YaHei, WenQuanYi Micro Hei, sans-serif'

export function drawText(text: string, { x, y, size, colour = '#353535', weight = 400, isCentred, width = Infinity, lines = 1, lineHeight = 1.4, more = '' }: Type) {
  const look = `font-size="${size}" fill="${colour}" font-weight="${weight}" font-family="${FONTS}" text-anchor="${isCentred ? 'middle' : 'start'}" ${more}`
  return breakLines(text, size, width, lines)
    .map((line, index) => `<text x="${x}" y="${y + size * (lineHeight * (index + 0.5) + 0.4)}" ${look}>${safe(line)}</text>`)
    .join('')
}

export interface Pill {
  /** The left edge, or the middle of a centred one. */
  x: number
  y: number
  h: number
  r?: number
  size?: number
  fill?: string
  colour?: string
  isCentred?: boolean
  /** The most that the words take. */
  width?: number
}

/** Words in a pill that is as wide as they need. */
export function drawPill(text: string, { x, y, h, r = h / 2, size = 24, fill = '#f2f2f2', colour, isCentred, width = 400 }: Pill) {
  const [line = ''] = breakLines(text, size, width, 1)
  const w = textWidth(line, size) + 48
  const left = isCentred ? x - w / 2 : x
  return drawBox({ x: left, y, w, h, r }, fill) + drawText(line, { x: left + 24, y: y + (h - size * 1.4) / 2, size, colour })
}

/** The front-end's price font; once it was used by name of its file, the renderer knows it as "Price". */
const loadPriceFont = () => (priceFont ??= sharp({ text: { text: '0', fontfile: resolve('demo/media/price.ttf') } }).toBuffer().catch(() => {}))
let priceFont: Promise<unknown> | undefined

/** The widest digit counts: a 4 takes far more room than a 1. */
const priceWidth = (text: string) => [...text].reduce((sum, sign) => sum + (/\d/.test(sign) ? 0.585 : ({ '.': 0.28, '-': 0.41 }[sign] ?? 1)), 0)

export interface Price {
  /** The left edge, or the middle of a centred one. */
  x: number
  /** The lower edge. */
  y: number
  /** Long ranges are set smaller to fit. */
  width: number
  /** Smaller words before it. */
  label?: string
  /** A smaller sign behind it, such as "折", in place of the "￥" before it. */
  behind?: string
  colour?: string
  isCentred?: boolean
}

export function drawPrice(text: string, { x, y, width, label = '', behind = '', colour = '#ff4544', isCentred }: Price) {
  const sign = !behind && /^[\d.-]+$/.test(text) ? '￥' : ''
  const size = Math.min(56, (width - textWidth(label + behind, 30) - (label ? 5 : 0) - (sign ? 22 : 0)) / priceWidth(text))
  const pieces: [string, number][] = [[label, 30], [sign, 32], [text, size], [behind, 32]]
  const spans = pieces.filter(([piece]) => piece).map(([piece, high], index) => `<tspan font-size="${high}" ${label && index === 1 ? 'dx="5"' : ''}>${safe(piece)}</tspan>`)
  return `<text x="${x}" y="${y - size * 0.14}" fill="${colour}" font-family="Price, ${FONTS}" text-anchor="${isCentred ? 'middle' : 'start'}">${spans.join('')}</text>`
}

// Printing

const MOST = 60
/** The latest posters, by name. */
const printed = new Map<string, Buffer>()

/** Draws the parts over each other and answers as the back end's poster routes do. */
export async function printPoster(parts: (string | Promise<string>)[], h = 1334): Promise<{ pic_url: string }> {
  const drawn = await Promise.all(parts)
  await loadPriceFont()
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${750 * DENSITY}" height="${h * DENSITY}" viewBox="0 0 750 ${h}">${drawn.join('')}</svg>`
  const name = `${crypto.randomUUID()}.jpg`
  printed.set(name, await sharp(Buffer.from(svg), { unlimited: true }).flatten({ background: '#fff' }).jpeg({ quality: 90 }).toBuffer())
  if (printed.size > MOST) printed.delete(printed.keys().next().value!)
  return { pic_url: `/demo-poster/${name}` }
}

paint((url, response) => {
  const picture = printed.get(url.pathname.replace('/demo-poster/', ''))
  if (!picture) return false
  response.setHeader('content-type', 'image/jpeg')
  response.end(picture)
  return true
})
