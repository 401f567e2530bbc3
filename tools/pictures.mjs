// Draws the pictures of public/static/: change a shape here and run "node tools/pictures.mjs".
// Sizes are in rpx; files hold two pixels for each, enough for the sharpest phones.
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import sharp from 'sharp'

const INK = '#666', DARK = '#353535', FAINT = '#999', PALE = '#ccc', RED = '#ff4544', GREEN = '#25ae5f', WHITE = '#fff'

// ---- Shapes on a grid of 24 by 24 ----

const line = (d, colour = INK, width = 1.7) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
const fill = (d, colour) => `<path d="${d}" fill="${colour}"/>`
/** A filled shape with the rounded corners of a line. */
const solid = (d, colour, width = 1.7) =>
  `<path d="${d}" fill="${colour}" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
const disc = (colour, r = 11, x = 12, y = 12) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}"/>`
const ring = (colour = INK, r = 9, width = 1.7, x = 12, y = 12) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="${colour}" stroke-width="${width}"/>`
const box = (x, y, width, height, round, colour) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${colour}"/>`
const text = (words, x, y, size, colour, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${colour}" font-family="Noto Sans CJK SC, PingFang SC, sans-serif" ${more}>${words}</text>`
const sized = (scale, shape) => `<g transform="translate(${12 - 12 * scale} ${12 - 12 * scale}) scale(${scale})">${shape}</g>`

const CROSS = 'M5 5l14 14M19 5L5 19'
const CHECK = 'M5 12.6l4.6 4.6L19 7.4'
const PLUS = 'M12 4.5v15M4.5 12h15'
const PIN = 'M12 21.5s-7-6.2-7-11.6a7 7 0 0 1 14 0c0 5.4-7 11.6-7 11.6Z'
const PHONE = 'M5.2 4.2h3L9.9 8 8 9.9a12.5 12.5 0 0 0 6.1 6.1L16 14.1l3.8 1.7v3a1.6 1.6 0 0 1-1.7 1.6C10.4 20 4 13.6 3.6 5.9a1.6 1.6 0 0 1 1.6-1.7Z'
const HANDS = 'M12 6.8V12l3.3 2.1'
const STAR = 'M12 3.2l2.7 5.6 6.1.8-4.5 4.3 1.1 6.1L12 17.1 6.6 20l1.1-6.1-4.5-4.3 6.1-.8Z'
const HEART = 'M12 20S4 15.2 4 9.7A4.3 4.3 0 0 1 12 7.4a4.3 4.3 0 0 1 8 2.3C20 15.2 12 20 12 20Z'
const HOME = 'M4 10.7L12 4l8 6.7V19a1.2 1.2 0 0 1-1.2 1.2H5.2A1.2 1.2 0 0 1 4 19Z'
const CART = 'M2.8 4h2.4l2.3 11.3h10.3L20 7.2H5.9'
const SHOP = 'M4 9.3L5.5 4.3h13L20 9.3M4 9.3a2.67 2.67 0 0 0 5.33 0 2.67 2.67 0 0 0 5.34 0 2.67 2.67 0 0 0 5.33 0M5.5 12.5v7.2h13v-7.2'
const SEARCH = ring(FAINT, 6.7, 1.8, 10.7, 10.7) + line('M15.7 15.7l4.8 4.8', FAINT, 1.8)
const SHARE = 'M14 4.8L20.5 10.3 14 15.8v-3.3c-4.8 0-8 1.7-10.5 5.5C4 12 7.5 8.3 14 8.1Z'
const YEN = 'M8.3 6.8L12 11.8l3.7-5M12 11.8v5.7M8.8 12.3h6.4M8.8 15h6.4'

const badge = (colour, d, width = 2) => disc(colour) + sized(0.6, line(d, WHITE, width / 0.6))
const wipe = badge('#c4c4c4', CROSS, 1.7)
const quit = ring(WHITE, 10.8, 1.1) + sized(0.42, line(CROSS, WHITE, 3))
const question = (colour) => ring(colour, 9.5) + line('M9.4 9.6a2.7 2.7 0 1 1 4.1 2.4c-.95.55-1.5 1.1-1.5 2.1', colour) + disc(colour, 1.1, 12, 17)
const coin = (x, y, r) => `<circle cx="${x}" cy="${y}" r="${r}" fill="#ffc53d"/><circle cx="${x}" cy="${y}" r="${r * 0.78}" fill="#ffd666"/>`
const step = (d, colour) => box(0, 0, 24, 24, 4, '#f5f5f5') + sized(0.52, line(d, colour, 2.8))

const icons = {
  'cart/can-be-added': [44, step(PLUS, DARK)],
  'cart/can-be-reduced': [44, step('M4.5 12h15', DARK)],
  'cart/can-not-be-added': [44, step(PLUS, PALE)],
  'cart/can-not-be-reduced': [44, step('M4.5 12h15', PALE)],

  'icon/add': [32, line(PLUS, WHITE, 2)],
  'icon/close': [32, line(CROSS, FAINT)],
  'icon/icon-close': [32, line(CROSS, FAINT)],
  'icon/fork_black': [32, line(CROSS, DARK, 2)],
  'icon/clear': [36, wipe],
  'icon/delete-yuan': [36, wipe],
  'icon/icon-popup-close': [64, quit],
  'icon/invalid': [64, quit],
  'icon/delete': [36, line('M4 6.5h16M9 6.3V3.9h6v2.4M6 6.5l.9 12.8a1.3 1.3 0 0 0 1.3 1.2h7.6a1.3 1.3 0 0 0 1.3-1.2L18 6.5M10 10.5v6M14 10.5v6', FAINT)],

  'icon/icon-uncheck': [40, ring(PALE, 11, 1.2)],
  'icon/form-er': [40, ring(PALE, 11, 1.2)],
  'icon/icon-checkbox-checked': [40, sized(0.8, line(CHECK, WHITE, 2.8))],
  'icon/diy-form-select': [32, line(CHECK, WHITE, 2.6)],
  'icon/icon_ok': [40, badge(GREEN, CHECK)],
  'icon/order/point-green': [32, badge(GREEN, CHECK)],
  'icon/order/point-gray': [16, disc(PALE, 10)],
  'icon/status': [32, ring(WHITE, 9.8, 1.9) + line(HANDS, WHITE, 1.9)],
  'icon/over': [32, ring(WHITE, 9.8, 1.9) + sized(0.62, line(CHECK, WHITE, 3))],

  'icon/address': [40, line(PIN) + ring(INK, 2.5, 1.7, 12, 9.9)],
  'icon/address-white': [40, line(PIN, WHITE) + ring(WHITE, 2.5, 1.7, 12, 9.9)],
  'icon/diy-position': [36, line(PIN, FAINT) + ring(FAINT, 2.5, 1.7, 12, 9.9)],
  'icon/shop-address': [40, line(SHOP) + line('M10 19.5v-4h4v4')],
  'icon/shipping-address': [44, line('M3.5 6.6L9 4.5l6 2.1 5.5-2.1v13L15 19.6l-6-2.1-5.5 2.1ZM9 4.5v13M15 6.6v13')],
  'icon/navi': [32, line('M20.3 3.7L3.7 10.4l7 2.9 2.9 7Z')],
  'icon/navigation': [48, disc('#eaf2ff', 12) + sized(0.56, solid('M20 4L4 10.4l7 2.6 2.6 7Z', '#4a90e2'))],
  'icon/tel': [44, line(PHONE)],
  'icon/store-tel': [40, line(PHONE, DARK)],
  'icon/store-score': [24, solid(STAR, '#ffb11b')],
  'icon/clock': [32, ring(FAINT) + line(HANDS, FAINT)],
  'icon/time': [32, ring(FAINT) + line(HANDS, FAINT)],
  'icon/remark': [40, line('M6.7 3.7h10.6a1.4 1.4 0 0 1 1.4 1.4v13.8a1.4 1.4 0 0 1-1.4 1.4H6.7a1.4 1.4 0 0 1-1.4-1.4V5.1a1.4 1.4 0 0 1 1.4-1.4ZM9 8.5h6M9 12h6M9 15.5h3.5')],
  'icon/gray-question': [32, question(FAINT)],
  'icon/question': [36, question(WHITE)],

  'icon/search': [32, SEARCH],
  'icon/icon-search': [32, SEARCH],
  'icon/scan': [32, line('M4 8.3V5.4A1.4 1.4 0 0 1 5.4 4h2.9M15.7 4h2.9A1.4 1.4 0 0 1 20 5.4v2.9M20 15.7v2.9a1.4 1.4 0 0 1-1.4 1.4h-2.9M8.3 20H5.4A1.4 1.4 0 0 1 4 18.6v-2.9M4 12h16')],
  'icon/square': [40, line('M4.5 4.5h5.8v5.8H4.5ZM13.7 4.5h5.8v5.8h-5.8ZM4.5 13.7h5.8v5.8H4.5ZM13.7 13.7h5.8v5.8h-5.8Z')],
  'icon/row': [40, line('M4.5 5h4v4h-4ZM4.5 15h4v4h-4ZM12 5.5h7.5M12 8.5h4.5M12 15.5h7.5M12 18.5h4.5')],
  'icon/index': [40, line(HOME) + line('M9.5 20v-5.5h5V20')],
  'icon/detail-tell': [40, line('M4.5 14v-2.5a7.5 7.5 0 0 1 15 0V14M4.5 13.2h2a1 1 0 0 1 1 1v3.3a1 1 0 0 1-1 1h-.7a1.3 1.3 0 0 1-1.3-1.3ZM19.5 13.2h-2a1 1 0 0 0-1 1v3.3a1 1 0 0 0 1 1h.7a1.3 1.3 0 0 0 1.3-1.3ZM19.3 17.8a3.6 3.6 0 0 1-3.6 3.2H13')],
  'icon/nav-icon-cart': [42, line(CART, DARK) + disc(DARK, 1.5, 9, 19.3) + disc(DARK, 1.5, 16.7, 19.3)],
  'icon/icon-favorite': [40, line(HEART)],
  'icon/icon-favorite-active': [40, solid(HEART, RED)],
  'icon/icon-image': [60, line('M4.8 6.5h3l1.5-2.3h5.4l1.5 2.3h3a1.5 1.5 0 0 1 1.5 1.5v10a1.5 1.5 0 0 1-1.5 1.5H4.8A1.5 1.5 0 0 1 3.3 18V8a1.5 1.5 0 0 1 1.5-1.5Z', '#b0b0b0', 1.4) + ring('#b0b0b0', 3.6, 1.4, 12, 12.8)],
  'icon/icon-notice': [36, line('M4 9.3v5.4h3.6L13.3 19V5L7.6 9.3ZM16.7 9a4.2 4.2 0 0 1 0 6M19.2 6.3a8 8 0 0 1 0 11.4', WHITE)],
  'icon/icon-share-white': [32, line(SHARE, WHITE)],
  'icon/share_commission': [44, disc('#ffc53d') + line(YEN, '#8a5200', 1.7)],
  'icon/cover': [36, disc('#0000007a', 12) + line('M13.7 6.7h3.6v3.6M10.3 17.3H6.7v-3.6M17 7l-3.7 3.7M7 17l3.7-3.7', WHITE, 1.6)],
  'icon/low_price': [28, badge(RED, 'M12 4v15.5M5.5 13l6.5 6.5 6.5-6.5')],
  'icon/low_stock': [28, disc('#ff8f1f') + line('M12 6.5v6.8', WHITE, 2.2) + disc(WHITE, 1.3, 12, 17)],
  'icon/be-close': [70, disc('#ffe3b3', 12) + sized(0.64, line(SHOP, '#e08a1e', 2) + line('M9.2 16.2h5.6', '#e08a1e', 2))],
  'icon/h5-back': [46, disc('#00000066', 12) + line('M14 7l-5 5 5 5', WHITE, 1.9)],
  'plugins/tip': [72, ring(WHITE, 10, 1.5) + line('M12 6.8v6.4', WHITE, 1.9) + disc(WHITE, 1.2, 12, 16.8)],
  'poster/three-love': [24, solid(HEART, '#ff5c6c')],

  'icon/wechart': [127, box(0, 0, 24, 24, 5.5, '#2dc26b') + solid('M12 6.2c4.1 0 7.2 2.5 7.2 5.7s-3.1 5.7-7.2 5.7c-.8 0-1.6-.1-2.3-.3l-2.8 1.4.5-2.5c-1.6-1-2.6-2.6-2.6-4.3 0-3.2 3.1-5.7 7.2-5.7Z', WHITE, 0.6) + line('M8.9 12.1l2.2 2.2 4-4.3', '#2dc26b', 1.5)],
  'icon/cash/icon-auto': [48, badge('#ff7a45', 'M13.5 3.5L6 13.5h5.5L10.5 20.5 18 10.5h-5.5Z', 1.3)],
  'icon/cash/icon-wechat': [48, badge('#2dc26b', 'M12 4.5c5 0 8.7 3 8.7 6.8S17 18 12 18c-1 0-1.9-.1-2.7-.3L5.5 19.8l.7-3.5c-1.8-1.2-2.9-3-2.9-5C3.3 7.5 7 4.5 12 4.5Z', 1.3)],
  'icon/cash/icon-alipay': [48, badge('#3b8cff', 'M4 7h16v11.5H4ZM4 11h16M7.5 15h3.5', 1.3)],
  'icon/cash/icon-bank': [48, badge('#f0a020', 'M3.5 9.5L12 4l8.5 5.5ZM6 12v6M12 12v6M18 12v6M3.5 20.5h17', 1.3)],
  'icon/cash/icon-balance': [48, disc(RED) + sized(0.85, line(YEN, WHITE, 1.8))],

  vip_icon: [58, `<g transform="rotate(38 12 12)">${solid('M4 8.5l4.3 3L12 6l3.7 5.5L20 8.5 18.5 17h-13Z', '#ffc53d', 1.8) + line('M6.5 19.6h11', '#e8930c', 1.8) + disc('#ff7a45', 1.2, 12, 13.7)}</g>`],
  'summary-map': [86, fill('M12 23S4 16 4 9.7a8 8 0 0 1 16 0C20 16 12 23 12 23Z', RED) + disc(WHITE, 3.2, 12, 9.7)],
}

const arrow = (d, colour, width = 2.6) => line(d, colour, width)
const RIGHT = 'M2.5 3.5L9.5 12l-7 8.5'
const sorted = (up, down) =>
  // The theme's colour lies behind this picture and shows through what is left open.
  `<path fill="#fff" fill-rule="evenodd" d="M0 0h16v22H0Z${up === 'open' ? 'M8 2l6 7H2Z' : ''}${down === 'open' ? 'M8 20l6-7H2Z' : ''}"/>`
  + (up === 'grey' ? fill('M8 2l6 7H2Z', PALE) : '') + (down === 'grey' ? fill('M8 20l6-7H2Z', PALE) : '')

/** Pictures that are not square: width, height, what is drawn on a grid of that size. */
const strips = {
  'icon/arrow-right': [12, 24, arrow(RIGHT, '#b0b0b0', 2)],
  'icon/right': [12, 24, arrow(RIGHT, '#b0b0b0', 2)],
  'icon/arrow-right-a': [12, 24, arrow(RIGHT, FAINT, 2)],
  'icon/arrow-right-b': [12, 24, arrow(RIGHT, DARK, 2)],
  'icon/arrow-right-white': [12, 24, arrow(RIGHT, WHITE, 2)],
  'icon/red-arrow': [12, 24, arrow(RIGHT, RED, 2)],
  'icon/arrow-left': [12, 24, arrow('M9.5 3.5L2.5 12l7 8.5', '#b0b0b0', 2)],
  'icon/h5-back-3-b': [24, 48, arrow('M19 8L5 24l14 16', DARK, 3.5)],
  'icon/icon-down': [22, 12, arrow('M3 2.5L11 9.5l8-7', FAINT, 2.4)],
  'icon/icon-up': [22, 12, arrow('M3 9.5L11 2.5l8 7', FAINT, 2.4)],
  'icon/price-sort-default': [16, 22, sorted('grey', 'grey')],
  'icon/low': [16, 22, sorted('open', 'grey')],
  'icon/tall': [16, 22, sorted('grey', 'open')],
  'icon/line': [702, 24, `<path d="M24 12h654" stroke="#ddd" stroke-width="2" stroke-dasharray="10 8"/>`],
  'poster/three-arrow': [17, 15, arrow('M2.5 7.5h11M9 3l4.8 4.5L9 12', FAINT, 2)],
  'pay-td': [113, 26, text('去充值', 18, 21.5, 24, RED) + arrow('M99 7l6 6-6 6', RED, 2)],
  'icon/goods-detail': [750, 80, text('商品详情', 375, 50, 28, FAINT, 'text-anchor="middle"') + line('M228 40h64M458 40h64', '#d5d5d5', 2) + `<path fill="#d5d5d5" d="M300 40l6-6 6 6-6 6ZM438 40l6-6 6 6-6 6Z"/>`],
  'icon/svip': [130, 32, `<defs><linearGradient id="gold"><stop stop-color="#fbe6bd"/><stop offset="1" stop-color="#eec27a"/></linearGradient></defs>
    <rect width="130" height="32" rx="6" fill="url(#gold)"/><path d="M6 0h52l-9 32H6a6 6 0 0 1-6-6V6a6 6 0 0 1 6-6Z" fill="#2e2a26"/>`
  + text('SVIP', 6.5, 22.5, 18, '#f6d596', 'font-weight="bold" font-style="italic" textLength="41"')],
}

// ---- Illustrations ----

const red = `<linearGradient id="red" x2="0" y2="1"><stop stop-color="#ff7a6b"/><stop offset="1" stop-color="#f4413f"/></linearGradient>`
const cloud = (inner) => `<ellipse cx="120" cy="206" rx="76" ry="9" fill="#e9ecf1"/>${inner}`
const spark = (x, y, size, colour) => `<path d="M${x} ${y - size}q${size * 0.18} ${size * 0.82} ${size} ${size}q-${size * 0.82} ${size * 0.18}-${size} ${size}q-${size * 0.18}-${size * 0.82}-${size}-${size}q${size * 0.82}-${size * 0.18} ${size}-${size}Z" fill="${colour}"/>`
const face = (x, y, colour) => `<circle cx="${x - 17}" cy="${y}" r="4.5" fill="${colour}"/><circle cx="${x + 17}" cy="${y}" r="4.5" fill="${colour}"/><path d="M${x - 8} ${y + 15}q8-7 16 0" stroke="${colour}" stroke-width="4" fill="none" stroke-linecap="round"/>`

const paintings = {
  // An empty shopping bag.
  'no-goods': [240, cloud(`
    <path d="M88 84V66a32 32 0 0 1 64 0v18" fill="none" stroke="#c3cbd6" stroke-width="8" stroke-linecap="round"/>
    <path d="M62 80h116a8 8 0 0 1 8 7l12 104a12 12 0 0 1-12 13H54a12 12 0 0 1-12-13L54 87a8 8 0 0 1 8-7Z" fill="#dfe4eb"/>
    <path d="M62 80h98a8 8 0 0 1 8 7l12 104a12 12 0 0 1-12 13H54a12 12 0 0 1-12-13L54 87a8 8 0 0 1 8-7Z" fill="#eef1f5"/>
    <circle cx="88" cy="98" r="6" fill="#c3cbd6"/><circle cx="152" cy="98" r="6" fill="#c3cbd6"/>
    ${face(112, 142, '#aeb8c5')}${spark(204, 62, 14, '#ffc2b8')}${spark(36, 52, 9, '#ffdfae')}`)],
  // A list with nothing on it, and the lens that looked for it.
  'order-empty': [240, cloud(`
    <rect x="52" y="40" width="124" height="162" rx="14" fill="#dfe4eb"/><rect x="52" y="40" width="114" height="162" rx="14" fill="#eef1f5"/>
    <rect x="84" y="28" width="56" height="26" rx="10" fill="#c3cbd6"/>
    <g fill="#d3dae3"><rect x="74" y="80" width="16" height="16" rx="5"/><rect x="100" y="83" width="46" height="9" rx="4.5"/>
    <rect x="74" y="112" width="16" height="16" rx="5"/><rect x="100" y="115" width="34" height="9" rx="4.5"/>
    <rect x="74" y="144" width="16" height="16" rx="5"/><rect x="100" y="147" width="24" height="9" rx="4.5"/></g>
    <path d="M178 180l20 20" stroke="#ffa99c" stroke-width="13" stroke-linecap="round"/>
    <circle cx="156" cy="158" r="29" fill="#fff" fill-opacity=".86" stroke="#ffb8ad" stroke-width="8"/>
    <path d="M141 154a17 17 0 0 1 13-12" stroke="#ffd8d1" stroke-width="5" fill="none" stroke-linecap="round"/>
    ${spark(206, 66, 13, '#ffdfae')}${spark(32, 84, 9, '#ffc2b8')}`)],
  // An alarm clock: the next sale comes later.
  'icon/empty': [240, cloud(`
    <path d="M78 184l-12 18M162 184l12 18" stroke="#c3cbd6" stroke-width="10" stroke-linecap="round"/>
    <path d="M46 84a26 26 0 0 1 38-34ZM194 84a26 26 0 0 0-38-34Z" fill="#ffb8ad"/>
    <circle cx="120" cy="126" r="74" fill="#dfe4eb"/><circle cx="120" cy="126" r="58" fill="#f8fafc"/>
    <path d="M120 90v38l24 15" stroke="#aeb8c5" stroke-width="8" fill="none" stroke-linecap="round" stroke-linejoin="round"/>
    <path d="M120 76v4M120 172v4M70 126h4M166 126h4" stroke="#c3cbd6" stroke-width="6" stroke-linecap="round"/>
    ${spark(210, 44, 12, '#ffdfae')}${spark(26, 120, 9, '#ffc2b8')}`)],
  // A red packet.
  hongbao: [100, `<defs>${red}</defs><rect x="18" y="8" width="64" height="84" rx="10" fill="url(#red)"/>
    <path d="M18 36V18A10 10 0 0 1 28 8h44a10 10 0 0 1 10 10v18Q50 58 18 36Z" fill="#ff9180"/><circle cx="50" cy="47" r="13" fill="#ffd97a"/>
    <path d="M44.5 40l5.5 7 5.5-7M50 47v8M45 48h10M45 52h10" stroke="#c8660a" stroke-width="2.6" fill="none" stroke-linecap="round" stroke-linejoin="round"/>`],
  // Points: a coin with a star.
  integral: [100, `<circle cx="50" cy="53" r="40" fill="#e8930c"/>${coin(50, 49, 40)}
    <path d="M50 28l6.5 13.3 14.6 2.1-10.6 10.3 2.5 14.5L50 61.3l-13 6.9 2.5-14.5-10.6-10.3 14.6-2.1Z" fill="#fff" stroke="#fff" stroke-width="3" stroke-linejoin="round"/>`],
  'user-default-avatar': [132, `<rect width="132" height="132" fill="#e8ecf2"/><circle cx="66" cy="52" r="24" fill="#fff"/><path d="M18 132c0-30 21-46 48-46s48 16 48 46Z" fill="#fff"/>`],
  'icon/delivery-avatar': [96, `<circle cx="48" cy="48" r="48" fill="#e3f0ff"/><path d="M14 82c3-15 17-22 34-22s31 7 34 22a48 48 0 0 1-68 0Z" fill="#4a90e2"/>
    <path d="M40 54h16v10a8 8 0 0 1-16 0Z" fill="#f6c9a4"/><rect x="31" y="28" width="34" height="34" rx="16" fill="#ffdcbd"/>
    <path d="M27 42a21 21 0 0 1 42 0v2H27Z" fill="#ffb11b"/><path d="M27 41h42a3 3 0 0 1 0 6H27a3 3 0 0 1 0-6Z" fill="#f59a0c"/>
    <circle cx="41.5" cy="51" r="2" fill="#6b4a33"/><circle cx="54.5" cy="51" r="2" fill="#6b4a33"/>`],
  // The mall's own sign: a bag that smiles.
  logo: [100, `<defs>${red}</defs><rect width="100" height="100" rx="24" fill="url(#red)"/>
    <path d="M38 40v-6a12 12 0 0 1 24 0v6" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>
    <path d="M31 38h38a4 4 0 0 1 4 3.6l3 30a6 6 0 0 1-6 6.4H30a6 6 0 0 1-6-6.4l3-30A4 4 0 0 1 31 38Z" fill="#fff"/>
    <path d="M40 53q10 12 20 0" fill="none" stroke="#f4504a" stroke-width="5" stroke-linecap="round"/>`],
}

/** Tab bar: an outline while another tab is open, filled and red on its own. */
const tabs = {
  home: [HOME, 'M9.5 15.5h5'],
  category: ['M4.3 4.3h6v6h-6ZM13.7 4.3h6v6h-6ZM4.3 13.7h6v6h-6ZM13.7 13.7h6v6h-6Z', ''],
  cart: ['M6 7.5h14L18 15.5H7.6Z', ''],
  user: ['M12 11.6a3.9 3.9 0 1 0 0-7.8 3.9 3.9 0 0 0 0 7.8ZM4.5 20.2c0-3.6 3.2-5.7 7.5-5.7s7.5 2.1 7.5 5.7Z', ''],
}
for (const [name, [shape, detail]] of Object.entries(tabs)) {
  const more = (colour) => (name === 'cart' ? line('M2.8 4.2h2.5L7.6 15.5', colour) + disc(colour, 1.5, 9, 19.3) + disc(colour, 1.5, 16.7, 19.3) : '')
  icons[`tabbar/${name}`] = [50, line(shape + detail, '#8a8a8a') + more('#8a8a8a')]
  icons[`tabbar/${name}-active`] = [50, solid(shape, RED) + line(detail, WHITE) + more(RED)]
}

// ---- Files ----

const svg = (width, height, grid, body) =>
  Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="${width * 2}" height="${height * 2}" viewBox="0 0 ${grid}">${body}</svg>`)

async function save(name, picture) {
  const path = `public/static/image/${name}.png`
  mkdirSync(dirname(path), { recursive: true })
  await sharp(picture).png({ palette: true, effort: 10, compressionLevel: 9 }).toFile(path)
}

for (const [name, [size, body]] of Object.entries(icons)) await save(name, svg(size, size, '24 24', body))
for (const [name, [width, height, body]] of Object.entries(strips)) await save(name, svg(width, height, `${width} ${height}`, body))
for (const [name, [size, body]] of Object.entries(paintings)) await save(name, svg(size, size, `${size} ${size}`, body))

writeFileSync('public/favicon.svg', `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">${paintings.logo[1].replace(/\n\s*/g, '')}</svg>\n`)

// Three dots that take turns.
const frames = Array.from({ length: 12 }, (_, frame) =>
  svg(120, 120, '80 80', [0, 1, 2].map((dot) => {
    const turn = Math.max(0, Math.cos(((frame - dot * 2) / 12) * 2 * Math.PI))
    return disc(`hsl(1 ${turn * 100}% ${82 - turn * 18}%)`, 6 + turn * 3, 18 + dot * 22, 40)
  }).join('')))
const drawn = await Promise.all(frames.map((frame) => sharp(frame).png().toBuffer()))
await sharp(drawn, { join: { animated: true } }).gif({ delay: frames.map(() => 80), loop: 0, colours: 16 }).toFile('public/static/image/loading.gif')
