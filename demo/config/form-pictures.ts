/*
 * Draws the icons of the form controls and serves them under /demo-media/forms/. The names in
 * drawings are the single source: formPictures derives the addresses from them, and the handler at
 * the end looks up the same names when a picture is requested. A new drawing therefore needs just
 * one new entry.
 */
import { paint } from '../media'

/**
 * The opening tag is left unclosed here, so content has to begin with the attributes and their
 * closing bracket.
 */
const svg = (content: string) => `<svg xmlns="http://www.w3.org/2000/svg" ${content}</svg>`

/**
 * Drawn on a grid of 48, so strokes grow with the size: 2.4 units are 5 pixels at size 100 and 3
 * at size 60.
 */
const line = (size: number, content: string, colour = '#999') =>
  svg(`viewBox="0 0 48 48" width="${size}" height="${size}" fill="none" stroke="${colour}" stroke-width="2.4" stroke-linecap="round" stroke-linejoin="round">${content}`)
const camera = '<path d="M8 15h8l3-5h10l3 5h8v23H8Z"/><circle cx="24" cy="26" r="7"/>'
/**
 * The sign is a path on a grid of 160 and should stay within 56 of the centre at 80, 80, where the
 * solid disc ends.
 */
const round = (colour: string, sign: string) =>
  svg(`viewBox="0 0 160 160" width="160" height="160"><circle cx="80" cy="80" r="76" fill="${colour}" opacity=".14"/><circle cx="80" cy="80" r="56" fill="${colour}"/><path d="${sign}" fill="none" stroke="#fff" stroke-width="10" stroke-linecap="round" stroke-linejoin="round"/>`)
/**
 * Shown at twice its grid of 170 by 100; shapes without a fill of their own take the group's grey.
 */
const card = (content: string) =>
  svg(`viewBox="0 0 170 100" width="340" height="200"><rect x="14" y="12" width="142" height="76" rx="8" fill="#fff" stroke="#d9dee6" stroke-width="2"/><g fill="#e3e8ef">${content}</g>`)

/** The drawings, by the names under which the front-end asks for them. */
const drawings: Record<string, string> = {
  uimage_close: round('#ff4544', 'M62 62l36 36M98 62l-36 36'),
  uimage_photo: line(100, camera),
  uimage_photo_white: line(60, camera, '#fff'),
  uvideo_photo: line(100, '<path d="M7 14h24v20H7ZM31 21l10-6v18l-10-6"/>'),
  uimage_idcard_l: card('<circle cx="122" cy="42" r="13"/><path d="M102 76a20 16 0 0 1 40 0Z"/><path d="M28 28h50v7H28ZM28 44h38v7H28ZM28 60h54v7H28Z"/>'),
  uimage_idcard_r: card('<circle cx="40" cy="36" r="13"/><path d="M62 28h70v8H62ZM62 44h50v8H62ZM28 66h104v8H28Z"/>'),
  uimage_license: card('<path d="M52 24h66v8H52ZM28 42h114v5H28ZM28 54h114v5H28ZM28 66h70v5H28Z"/><circle cx="132" cy="72" r="9"/>'),
  app_submit_success: svg('viewBox="0 0 750 420" width="750" height="420"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="#ff8a66"/><stop offset="1" stop-color="#ff5a4e"/></linearGradient></defs><path d="M0 0h750v360q-375 110-750 0Z" fill="url(#a)"/><g fill="#fff" opacity=".1"><circle cx="670" cy="60" r="130"/><circle cx="50" cy="320" r="110"/></g>'),
  app_submit_ok: round('#ff4544', 'M56 82l17 17 32-36'),
  app_diy_success: round('#25ae5f', 'M56 82l17 17 32-36'),
  app_diy_error: round('#ffb02e', 'M80 50v36M80 106v1'),
}

/** The addresses of the pictures for form controls, as the mall's configuration lists them. */
export const formPictures = Object.fromEntries(Object.keys(drawings).map((name) => [name, `/demo-media/forms/${name}.svg`]))

paint((url, response) => {
  // An address that does not match leaves name empty, which is no drawing, so the handler returns
  // false before touching the response.
  const [, name = ''] = /^\/demo-media\/forms\/(\w+)\.svg$/.exec(url.pathname) ?? []
  // Looks at own keys only, as a name like constructor would otherwise be found on any object.
  if (!Object.hasOwn(drawings, name)) return false
  response.setHeader('content-type', 'image/svg+xml')
  response.setHeader('cache-control', 'max-age=3600')
  response.end(drawings[name])
  return true
})
