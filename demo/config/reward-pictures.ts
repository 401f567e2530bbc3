/*
 * Draws the pictures of games, red packets, check-in and the points mall as SVG text while the
 * module loads. Small helpers return fragments for words, gradients and confetti, which the
 * entries join inside `svg` into whole drawings. The grouped table goes into the mall's larger
 * table, where group and key become an address, and the single pictures exported at the end are
 * filed there under keys of the `mall` group. Nothing is random, so each load gives the same
 * drawings.
 */
import { svg } from '../drawing'
import { thing } from '../pictures'

// The pictures that games and rewards bring along.

const FONTS = 'PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif'

/**
 * The point given is the middle of the words, so 375 centres them on a page 750 wide. `more`
 * replaces the white fill instead of adding to it: a caller who passes only an opacity loses the
 * white and gets SVG's default black, so each one names its fill again. The text goes in as
 * markup, so an ampersand or an angle bracket would have to come escaped.
 */
const drawText = (text: string, x: number, y: number, size: number, more = 'fill="#fff"') =>
  `<text x="${x}" y="${y}" font-size="${size}" font-weight="700" text-anchor="middle" dominant-baseline="central" font-family="${FONTS}" ${more}>${text}</text>`

/**
 * Runs from top to bottom, because x2 is 0 and y2 is 1; SVG's own default would run from left to
 * right. The id must be the one that the drawing's fill refers to, `g` throughout this table. It
 * can stand outside `defs`, since a gradient is never painted by itself.
 */
const blend = (id: string, from: string, to: string) =>
  `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/**
 * Returns loose rectangles for use inside a drawing, and empty text for a count of 0. With 560 by
 * 260, piece 0 lands at 0, 18, piece 1 at 346, 214 and piece 2 at 132, 151. The remainder by 1
 * keeps each starting point within the given area. Callers pass 260 for a picture 300 high, so the
 * pieces start above the shadow at 276.
 */
const confetti = (colours: string[], width: number, height: number, count: number) =>
  Array.from({ length: count }, (_, at) => {
    // These two steps spread them evenly without a pattern.
    const [x, y] = [((at * 0.618) % 1) * width, ((at * 0.7549 + 0.07) % 1) * height]
    // Widths go round 8, 11 and 14 while the colours go round their own list, so with five colours
    // a pair comes back only after 15 pieces. Piece 1 of the 560 by 260 area is 11 wide, takes the
    // second colour and is turned by 47 degrees. The turn names the piece's own corner as its
    // centre; without it the piece would swing around the corner of the whole picture and leave
    // its place.
    return `<rect x="${x.toFixed(0)}" y="${y.toFixed(0)}" width="${8 + (at % 3) * 3}" height="6" rx="2" fill="${colours[at % colours.length]}" transform="rotate(${at * 47} ${x.toFixed(0)} ${y.toFixed(0)})"/>`
  }).join('')

/** White lines on a round coloured ground. */
const disc = (colour: string, path: string) =>
  svg(96, 96, `<circle cx="48" cy="48" r="48" fill="${colour}"/><path d="${path}" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`)

/**
 * Must stand above the table, which uses it while the module loads. With 34 pieces the first four
 * colours appear seven times and the last one six times.
 */
const party = ['#ffd34e', '#ff8a5c', '#ff5a6e', '#7ed3b2', '#8ab8ff']

/**
 * Within a drawing the order is the layering: ground first, then pale circles, then things, with
 * the words last so that nothing covers them. A curve's control point isn't its lowest point,
 * because a quadratic curve reaches only half as deep. The flap of `packet` starts at 106 with a
 * control 86 lower and so ends at 149, level with the middle of the seal at 150. `prompt` writes
 * its text elements out because both lines start at x 166, while `drawText` would centre them.
 */
export const rewardPictures: Record<string, Record<string, string>> = {
  integral_mall: {
    top_bg: svg(750, 420, `${blend('g', '#ff9a5c', '#ff5f56')}<rect width="750" height="420" fill="url(#g)"/><g fill="#fff" opacity=".1"><circle cx="640" cy="90" r="190"/><circle cx="40" cy="390" r="130"/></g>${thing('🪙', 560, 176, 168, -12)}${thing('🪙', 668, 236, 92, 18)}${thing('✨', 480, 92, 54)}`),
    about: svg(60, 60, '<circle cx="30" cy="30" r="21" fill="none" stroke="#fff" stroke-width="3.4"/><path d="M24 25.5a6.2 6.2 0 1 1 8.6 5.7c-1.8.8-2.6 1.8-2.6 3.6M30 40.6v.1" fill="none" stroke="#fff" stroke-width="3.4" stroke-linecap="round"/>'),
    exchange: disc('#ff7a55', 'M28 42h40v26H28ZM24 32h48v10H24ZM48 32v36M48 32c-4-12-18-10-14-3 2 3 8 3 14 3Zm0 0c4-12 18-10 14-3-2 3-8 3-14 3Z'),
    log: disc('#ffb13d', 'M32 26h32v44l-8-5-8 5-8-5-8 5ZM40 38h16M40 49h16'),
    success: svg(560, 300, `${confetti(party, 560, 260, 34)}<ellipse cx="280" cy="276" rx="150" ry="14" fill="#000" opacity=".08"/>${thing('🎫', 280, 160, 220, -8)}${thing('🎉', 430, 200, 110)}`),
  },
  fission: {
    packet: svg(268, 300, `${blend('g', '#ff6f5a', '#e0342b')}<rect width="268" height="300" rx="22" fill="url(#g)"/><path d="M0 22A22 22 0 0 1 22 0h224a22 22 0 0 1 22 22v84q-134 86-268 0Z" fill="#ff8571"/><path d="M0 106q134 86 268 0" fill="none" stroke="#ffd9a0" stroke-opacity=".6" stroke-width="2.5"/><circle cx="134" cy="150" r="42" fill="#ffd98a"/><circle cx="134" cy="150" r="35" fill="none" stroke="#f0a93a" stroke-width="2.5"/>${drawText('福', 134, 151, 40, 'fill="#c8641a"')}`),
    head: svg(750, 420, `${blend('g', '#d5322d', '#b92026')}<rect width="750" height="420" fill="url(#g)"/><g fill="#fff" opacity=".07"><circle cx="375" cy="240" r="170"/><circle cx="375" cy="240" r="270"/><circle cx="375" cy="240" r="380"/></g>${thing('🧧', 112, 292, 150, -16)}${thing('🧧', 638, 292, 150, 14)}${thing('🏮', 66, 90, 110, 6)}${thing('🏮', 560, 70, 76, -6)}${thing('🪙', 268, 340, 62, -14)}${thing('🪙', 478, 350, 54, 18)}${drawText('天天拆红包', 375, 186, 76, 'fill="#ffe9b8"')}${drawText('邀好友一起点亮红包墙', 375, 264, 30, 'fill="#fff" opacity=".9"')}`),
  },
  fxhb: {
    bg: svg(750, 620, `${blend('g', '#e8402f', '#ff7a4d')}<rect width="750" height="620" fill="url(#g)"/><g fill="#fff" opacity=".08"><circle cx="375" cy="300" r="210"/><circle cx="375" cy="300" r="330"/></g>${thing('🧧', 375, 262, 230, -5)}${thing('✨', 236, 170, 64)}${thing('✨', 520, 214, 74)}${thing('🪙', 196, 330, 76, -16)}${thing('🪙', 562, 344, 66, 14)}${drawText('好友一起 拆红包', 375, 84, 58, 'fill="#ffe9b8"')}`),
    fxhb_none: svg(120, 120, '<circle cx="60" cy="60" r="56" fill="#fff3ea" stroke="#ffb79a" stroke-width="3" stroke-dasharray="9 7"/><path d="M60 42v36M42 60h36" stroke="#ff8a5c" stroke-width="6" stroke-linecap="round"/>'),
    share_modal_bg: svg(580, 640, `${blend('g', '#f2564a', '#d2322a')}<rect width="580" height="640" fill="url(#g)"/><circle cx="290" cy="170" r="120" fill="#fff" opacity=".1"/>${thing('🧧', 290, 172, 190, -6)}${thing('🪙', 168, 230, 62, -14)}${thing('🪙', 412, 226, 54, 14)}`),
    hongbao_bg: svg(600, 780, `${blend('g', '#e9483a', '#d2322a')}<rect width="600" height="780" fill="url(#g)"/><path d="M0 0h600v462q-300 150-600 0Z" fill="#f2564a"/>`),
  },
  // The backgrounds are higher than any phone, so that their words keep their place above the game.
  games: {
    pond: svg(750, 2000, `${blend('g', '#6a3df0', '#b25cf5')}<rect width="750" height="2000" fill="url(#g)"/><g fill="#fff" opacity=".07"><circle cx="375" cy="600" r="300"/><circle cx="375" cy="600" r="460"/><circle cx="375" cy="600" r="640"/></g>${thing('🎁', 108, 236, 120, -12)}${thing('🪙', 640, 250, 100, 14)}${thing('✨', 190, 100, 64)}${thing('✨', 560, 96, 56)}${drawText('幸运九宫格', 375, 168, 84, 'fill="#fff"')}${drawText('抽一抽 好运到', 375, 250, 32, 'fill="#ffeb94"')}`),
    scratch: svg(750, 2000, `${blend('g', '#ff6a3d', '#ffb45c')}<rect width="750" height="2000" fill="url(#g)"/><g fill="#fff" opacity=".09"><circle cx="375" cy="560" r="300"/><circle cx="375" cy="560" r="460"/><circle cx="375" cy="560" r="640"/></g>${thing('🎫', 112, 230, 130, -14)}${thing('🪙', 640, 246, 96, 14)}${thing('🎉', 600, 100, 80)}${drawText('刮刮乐', 375, 162, 96, 'fill="#fff"')}${drawText('刮开涂层 看看手气', 375, 252, 32, 'fill="#fff3c4"')}`),
  },
  lottery: {
    bg: svg(480, 300, `<ellipse cx="240" cy="276" rx="120" ry="12" fill="#000" opacity=".07"/>${thing('🎰', 240, 150, 230)}${thing('🪙', 112, 214, 78, -14)}${thing('🪙', 372, 216, 66, 16)}`),
    prompt: svg(702, 150, `<defs><linearGradient id="g"><stop stop-color="#fff0e0"/><stop offset="1" stop-color="#ffd8bd"/></linearGradient></defs><rect width="702" height="150" rx="16" fill="url(#g)"/>${thing('💬', 92, 76, 92)}<text x="166" y="66" font-size="30" font-weight="700" fill="#a5481c" font-family="${FONTS}">中奖了不知道怎么领？</text><text x="166" y="108" font-size="24" fill="#c07a50" font-family="${FONTS}">添加客服微信，随时问 ›</text>`),
  },
  check_in: {
    top_bg: svg(750, 700, `${blend('g', '#ff8f5a', '#ff5a52')}<rect width="750" height="700" fill="url(#g)"/><g fill="#fff" opacity=".09"><circle cx="375" cy="330" r="210"/><circle cx="375" cy="330" r="300"/><circle cx="375" cy="330" r="400"/></g>${thing('🪙', 110, 250, 92, -18)}${thing('🪙', 646, 460, 70, 20)}${thing('🎁', 640, 290, 116, 10)}${thing('📅', 116, 440, 120, -10)}${thing('⭐', 204, 150, 44, 12)}${thing('⭐', 566, 536, 36, -12)}`),
    success: svg(560, 300, `${confetti(party, 560, 260, 34)}<ellipse cx="280" cy="276" rx="150" ry="14" fill="#000" opacity=".08"/>${thing('🎁', 280, 160, 230)}${thing('🪙', 140, 210, 96, -16)}${thing('🪙', 424, 214, 84, 14)}`),
    getRed: svg(560, 300, `${confetti(party, 560, 260, 34)}<ellipse cx="280" cy="276" rx="130" ry="14" fill="#000" opacity=".1"/>${thing('🧧', 280, 154, 236, -6)}${thing('✨', 424, 90, 72)}${thing('✨', 130, 130, 56)}`),
  },
}

/** A box with a prize, and the rays behind it. */
export const lotteryBox = svg(500, 500, `<ellipse cx="250" cy="440" rx="150" ry="18" fill="#000" opacity=".25"/>${thing('🎁', 250, 250, 380)}`)
/**
 * Twelve wedges, 30 degrees apart, make the full turn. Each is 84 wide at the top edge, 450 from
 * the centre, which is a little under 11 degrees and leaves gaps of about 19. The gradient is
 * fitted to the box of each shape, so a ray is brightest halfway along, while the circle glows
 * from its own middle.
 */
export const lotteryRays = svg(900, 900, `<defs><radialGradient id="g"><stop stop-color="#ffe9a0" stop-opacity=".85"/><stop offset="1" stop-color="#ffb83d" stop-opacity="0"/></radialGradient></defs>${Array.from({ length: 12 }, (_, at) => `<path d="M450 450L408 0h84Z" fill="url(#g)" transform="rotate(${at * 30} 450 450)"/>`).join('')}<circle cx="450" cy="450" r="230" fill="url(#g)"/>`)

/** A cup and what flies around it. */
export const winPicture = svg(560, 300, `${confetti(party, 560, 260, 34)}<ellipse cx="280" cy="276" rx="130" ry="14" fill="#000" opacity=".08"/>${thing('🏆', 280, 154, 224)}${thing('✨', 420, 90, 72)}`)

/** Closes what lies over a page. */
export const closeIcon = svg(80, 80, '<circle cx="40" cy="40" r="36" fill="none" stroke="#fff" stroke-width="4"/><path d="M27 27l26 26M53 27L27 53" stroke="#fff" stroke-width="4.6" stroke-linecap="round"/>')
