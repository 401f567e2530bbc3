/*
 * Draws the mall's fixed pictures as SVG text when the module loads, and offers them under
 * addresses. Small helpers wrap shapes and words into whole drawings, which `groups` files by
 * group and key together with the pictures of the neighbouring modules. Both the exported address
 * list and the handler given to `paint` read that one table, so a new entry gets its address and
 * its answer together. The list carries only addresses such as /demo-media/mall/cats/expand.svg;
 * the drawing itself leaves through the handler. Importing the module is what registers the
 * handler.
 */
import type { PictureGroups } from '@/core/records/pictures'
import { agentPictures } from './agent-pictures'
import { communityPictures } from './community-pictures'
import { paint } from '../media'
import { officePictures } from './office-pictures'
import { closeIcon, lotteryBox, lotteryRays, rewardPictures, winPicture } from './reward-pictures'
import { svg } from '../drawing'
import { artwork } from '../pictures'

// Pictures that a mall configures once and its lists use everywhere.

const drawText = (text: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" text-anchor="middle" dominant-baseline="central" font-family="PingFang SC, Noto Sans CJK SC, Microsoft YaHei, sans-serif" ${more}>${text}</text>`

/**
 * A translucent grey bar with white words in its middle. The words grow with the height alone: 341
 * by 56 puts them at 170.5, 28 in size 23.52, and 702 by 80 at 351, 40 in size 33.6. A narrow but
 * high bar could therefore be too small for its words.
 */
const over = (width: number, height: number) =>
  svg(width, height, `<rect width="${width}" height="${height}" fill="#5b5f66" opacity=".86"/>${drawText('活动已结束', width / 2, height / 2, height * 0.42, 'fill="#fff"')}`)

/**
 * White words without any ground of their own, so they need a coloured surface behind them. The
 * canvas stays 120 by 56 whatever the text; two characters of size 28 take about 56 of the 120,
 * and more than four would be cut off.
 */
const name = (text: string) => svg(120, 56, drawText(text, 60, 28, 28, 'fill="#fff" font-weight="700"'))

/** Lies over the cover of goods of which nothing is left. */
const soldOut = (width: number, height: number) => {
  // The middle of the cover, which need not be square: 343 by 342 gives 171.5 and 171.
  const [x, y] = [width / 2, height / 2]
  // Drawn around 0, 0 and moved as a whole afterwards, so its numbers hold for every cover. The
  // ring does not grow with the cover: its 148 units are about half the width of a 300 cover, but
  // about a fifth of a 702 one.
  const ring = '<circle cx="0" cy="0" r="74" fill="#000" opacity=".52"/><circle cx="0" cy="0" r="66" fill="none" stroke="#fff" stroke-width="2" opacity=".7"/>'
  // The words sit at 0, 0 because the group's shift already brings them to the middle; giving them
  // x and y as well would shift them twice. They follow the ring, since SVG paints later elements
  // over earlier ones.
  return svg(width, height, `<g transform="translate(${x} ${y})">${ring}${drawText('已售罄', 0, 0, 36, 'fill="#fff" letter-spacing="2"')}</g>`)
}

/** Lines on a round button. */
const sign = (path: string) =>
  svg(60, 60, `<g fill="none" stroke="#fff" stroke-width="3.6" stroke-linecap="round" stroke-linejoin="round">${path}</g>`)

/** What a member gets, in gold on cream. */
const privilege = (path: string) =>
  svg(60, 60, `<circle cx="30" cy="30" r="30" fill="#fff3e3"/><g fill="none" stroke="#b5803c" stroke-width="2.6" stroke-linecap="round" stroke-linejoin="round">${path}</g>`)

/**
 * Takes path data, not markup. Without the fill of none, SVG would fill the open line as a black
 * triangle. A line through 18,24, then 28,34, then 38,24 points down, as in `expand`; one whose
 * middle point is the highest points up.
 */
const arrow = (path: string) =>
  svg(56, 56, `<path d="${path}" fill="none" stroke="#999" stroke-width="3" stroke-linecap="round" stroke-linejoin="round"/>`)
/**
 * Here `path` is markup, whole elements that inherit colour and width from the group around them,
 * while `disc` below puts its argument into a `d` attribute. The two can't be swapped: bare path
 * data in this group would draw nothing. The radius of 38 leaves a margin of 2 in the box of 80.
 */
const round = (colour: string, path: string) =>
  svg(80, 80, `<circle cx="40" cy="40" r="38" fill="${colour}"/><g fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" stroke-linejoin="round">${path}</g>`)

/** Light circles on a coloured ground, for the head of a page. */
const head = (from: string, to: string) =>
  svg(750, 480, `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="750" height="480" fill="url(#g)"/><g fill="#fff" opacity=".1"><circle cx="660" cy="40" r="150"/><circle cx="60" cy="440" r="120"/></g>`)

/** White lines on a round coloured ground. */
const disc = (colour: string, path: string) =>
  svg(60, 60, `<circle cx="30" cy="30" r="30" fill="${colour}"/><path d="${path}" fill="none" stroke="#fff" stroke-width="3.4" stroke-linecap="round" stroke-linejoin="round"/>`)

/** The upper part of a coupon. */
const ticket = (from: string, to: string) =>
  svg(702, 168, `<defs><linearGradient id="g" x2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><path d="M16 0h188a10 10 0 0 0 16 0h466a16 16 0 0 1 16 16v152H220a10 10 0 0 0-16 0H0V16A16 16 0 0 1 16 0Z" fill="url(#g)"/><path d="M212 24v124" stroke="#fff" stroke-opacity=".5" stroke-width="2" stroke-dasharray="6 6"/>`)

/** A round-ended button with its words. */
const pill = (width: number, height: number, text: string, from = '#ff7a5c', to = '#f4413f') =>
  svg(width, height, `<defs><linearGradient id="g" x2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect width="${width}" height="${height}" rx="${height / 2}" fill="url(#g)"/>${drawText(text, width / 2, height / 2, 34, 'fill="#fff" font-weight="700" letter-spacing="2"')}`)

/**
 * A whole drawing filled by one picture. The helper of the same name that the reward pictures
 * import places a picture inside a larger drawing instead.
 */
const thing = (emoji: string) => svg(240, 240, `<image href="${artwork(emoji)}" width="240" height="240"/>`)

/**
 * Group, then key, then the finished SVG text. Order matters: a group spread in later replaces an
 * earlier one of the same name entirely, not key by key. To keep the agents' pictures, `stock` and
 * `region` spread them inside the group first, and the keys written after them win. Group and key
 * become parts of an address, so they may hold only letters, digits and underscores; a hyphen
 * would give an address that the handler doesn't match. Many drawings call their gradient `g`,
 * which works because each is a document of its own.
 */
const groups: Record<string, Record<string, string>> = {
  ...rewardPictures,
  mall: {
    close: closeIcon,
    scratch_win: winPicture,
    lottery_box: lotteryBox,
    lottery_boxbg: lotteryRays,
    order_pay_success: svg(240, 240, '<circle cx="120" cy="120" r="104" fill="#fff0ef"/><circle cx="120" cy="120" r="72" fill="#ff4544"/><path d="M86 122l24 24 46-50" fill="none" stroke="#fff" stroke-width="13" stroke-linecap="round" stroke-linejoin="round"/><g fill="#ffc53d"><circle cx="24" cy="64" r="8"/><circle cx="216" cy="176" r="6"/></g><circle cx="206" cy="44" r="7" fill="#ffb8ad"/>'),
    coupon_enable_bg: svg(702, 190, '<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#ff8a66"/><stop offset="1" stop-color="#f4413f"/></linearGradient></defs><path d="M16 0h670a16 16 0 0 1 16 16v158a16 16 0 0 1-16 16H16a16 16 0 0 1-16-16V16A16 16 0 0 1 16 0Z" fill="#fff6f3"/><path d="M16 0h166a12 12 0 0 0 24 0v190a12 12 0 0 0-24 0H16a16 16 0 0 1-16-16V16A16 16 0 0 1 16 0Z" fill="url(#g)"/>'),
    order_pay_result_coupon: svg(702, 520, `<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#ff8a66"/><stop offset="1" stop-color="#ff5a4e"/></linearGradient></defs><rect width="702" height="520" rx="24" fill="url(#g)"/><g fill="#fff" opacity=".12"><circle cx="640" cy="30" r="110"/><circle cx="40" cy="500" r="90"/></g>`),
    lottery: svg(702, 180, `<defs><linearGradient id="g" x2="1"><stop stop-color="#ffd36b"/><stop offset="1" stop-color="#ff9d5c"/></linearGradient></defs><rect width="702" height="180" rx="24" fill="url(#g)"/><g fill="#fff" opacity=".25"><circle cx="630" cy="90" r="120"/><circle cx="60" cy="170" r="60"/></g>`),
    binding: svg(240, 240, '<circle cx="120" cy="120" r="120" fill="#fff0ef"/><rect x="80" y="48" width="80" height="144" rx="14" fill="#fff" stroke="#ff4544" stroke-width="5"/><path d="M110 177h20M101 113l14 14 26-27" fill="none" stroke="#ff4544" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>'),
    balance_recharge: svg(690, 200, '<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#ff7a5c"/><stop offset="1" stop-color="#f23b3d"/></linearGradient></defs><rect width="690" height="200" rx="16" fill="url(#g)"/><g fill="#fff" opacity=".08"><circle cx="610" cy="20" r="120"/><circle cx="500" cy="210" r="80"/></g>'),
    balance_recharge_search: svg(32, 32, '<circle cx="16" cy="16" r="13" fill="none" stroke="#999" stroke-width="2"/><path d="M12.5 13a3.6 3.6 0 1 1 5.5 3c-1.3.8-2 1.5-2 3" fill="none" stroke="#999" stroke-width="2" stroke-linecap="round"/><circle cx="16" cy="23" r="1.5" fill="#999"/>'),
    icon_balance: round('#ff6b57', '<path d="M27 26l13 17 13-17M40 43v16M29 44h22M29 52h22"/>'),
    icon_integral: round('#ffb02e', '<path d="M40 24l5 10.500 11.500 1.500-8.500 8 2 11.500L40 50l-10 5.500 2-11.500-8.500-8L35 34.500Z"/>'),
    icon_member: round('#c99a4b', '<path d="M24 31l8 8 8-13 8 13 8-8-4 22H28Z"/>'),
    icon_lottery: round('#f2555a', '<path d="M25 35h30v21H25ZM25 43h30M40 35v21M40 35c-4-9-13-8-11-2 1 2 5 2 11 2ZM40 35c4-9 13-8 11-2-1 2-5 2-11 2Z"/>'),
    plugins_out: soldOut(300, 300),
    book_out: soldOut(343, 342),
    one_out: soldOut(702, 702),
    rate_out: soldOut(702, 468),
  },
  stock: {
    ...agentPictures.stock,
    index: head('#ff8a66', '#f4413f'),
    bonus: head('#ff8a66', '#f4413f'),
    update: head('#ffb054', '#ff7a3d'),
    stock: disc('#ff6a55', 'M18 40V30m8 10V22m8 18V27m8 13V18'),
    cash: disc('#ffa63d', 'M16 22h28v18H16ZM30 27v8'),
    detail: disc('#4a90e2', 'M20 17h20v27H20ZM25 25h10M25 31h10M25 37h6'),
  },
  region: { ...agentPictures.region, index: head('#5b8def', '#3f6fd8'), detail: head('#5b8def', '#3f6fd8'), stock: head('#5b8def', '#3f6fd8') },
  ...officePictures,
  ...communityPictures,
  gift: {
    card: svg(600, 760, `<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#ff7a66"/><stop offset="1" stop-color="#f04b43"/></linearGradient></defs><rect width="600" height="760" rx="28" fill="url(#g)"/><rect x="36" y="136" width="528" height="430" rx="20" fill="#fff7ea"/><path d="M0 500l300 130 300-130v232a28 28 0 0 1-28 28H28a28 28 0 0 1-28-28Z" fill="#e8463d"/><path d="M0 500l300 130 300-130" fill="none" stroke="#ff8f7d" stroke-width="4"/><rect x="190" y="640" width="220" height="76" rx="38" fill="#ffe2a8"/>${drawText('立即领取', 300, 678, 32, 'fill="#b5452a" font-weight="700"')}`),
  },
  vip_card: {
    default_card: svg(702, 320, '<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#5a4a44"/><stop offset="1" stop-color="#2b2422"/></linearGradient><linearGradient id="h" x2="1"><stop stop-color="#fbdec7"/><stop offset="1" stop-color="#f3bf95"/></linearGradient></defs><rect width="702" height="320" rx="24" fill="url(#g)"/><g fill="url(#h)" opacity=".13"><path d="M234 240l48 40 50-66 50 66 48-40-13 80H247Z"/><circle cx="90" cy="330" r="120"/></g>'),
    card_bottom: svg(750, 60, '<path d="M0 60V40Q375-20 750 40v20Z" fill="#f7f7f7"/>'),
    left: svg(80, 20, '<path d="M4 10h52" stroke="#e0b487" stroke-width="2"/><path d="M68 3l7 7-7 7-7-7Z" fill="#e0b487"/>'),
    right: svg(80, 20, '<path d="M24 10h52" stroke="#e0b487" stroke-width="2"/><path d="M12 3l7 7-7 7-7-7Z" fill="#e0b487"/>'),
    off: privilege('<path d="M42 18L18 42"/><circle cx="22" cy="22" r="5"/><circle cx="38" cy="38" r="5"/>'),
    shipping: privilege('<path d="M10 19h24v20H10zM34 26h9l7 7v6H34M20 43a3 3 0 1 1-.1 0ZM42 43a3 3 0 1 1-.1 0Z"/>'),
    integral: privilege('<circle cx="30" cy="30" r="15"/><path d="M30 21l2.8 5.8 6.2.9-4.5 4.4 1.1 6.2L30 35.4l-5.6 2.9 1.1-6.2-4.5-4.4 6.2-.9Z"/>'),
    balance: privilege('<rect x="12" y="18" width="36" height="25" rx="4"/><path d="M37 30h11M23 23l4.5 5.5 4.5-5.5M27.5 28.5v8"/>'),
    coupon: privilege('<path d="M11 19h38v7a4.5 4.5 0 0 0 0 9v7H11v-7a4.5 4.5 0 0 0 0-9ZM26 19v23"/>'),
    card: privilege('<rect x="11" y="18" width="38" height="26" rx="4"/><path d="M11 26h38M17 37h9"/>'),
  },
  order_submit: {
    coupon_bg: ticket('#ff7a5c', '#f4413f'),
    coupon_bg_disable: ticket('#c9ccd2', '#b3b7bf'),
  },
  home: Object.fromEntries(
    Object.entries({ flash_sales: '限时抢购', miaosha: '整点秒杀', pintuan: '拼团', weekly: '周期购', booking: '在线预约', advance: '定金预售', pick: 'N元任选', wholesale: '商品批发' }).map(
      ([key, text]) => {
        // The label of `pintuan` has two characters, the others three or four. With size 25 and a
        // spacing of 2, a character takes about 27, so four need about 108 of the 175 and two
        // about 54 of the 115.
        const width = key === 'pintuan' ? 115 : 175
        // The prefix belongs to the key, so `pintuan` is found at
        // /demo-media/mall/home/icon_home_pintuan.svg. Half the width, here 57.5, keeps the label
        // centred in either size.
        return [`icon_home_${key}`, svg(width, 36, drawText(text, width / 2, 18, 25, 'fill="#fff" font-weight="700" letter-spacing="2"'))]
      },
    ),
  ),
  bargain: {
    header: svg(600, 300, '<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#ff8a5c"/><stop offset="1" stop-color="#f4413f"/></linearGradient></defs><path d="M0 24A24 24 0 0 1 24 0h552a24 24 0 0 1 24 24v206q-300 110-600 0Z" fill="url(#g)"/><g fill="#fff" opacity=".14"><circle cx="520" cy="40" r="90"/><circle cx="60" cy="200" r="70"/></g>'),
    top1: thing('🎉'),
    activity_header: thing('🪓'),
    find: pill(500, 96, '邀请好友帮我砍'),
    join_small: pill(500, 96, '我也要砍价'),
    join_big: pill(620, 100, '我也要砍价'),
    buy_small: pill(320, 96, '现在就买', '#ffb02e', '#ff8a1f'),
    buy_now: pill(620, 100, '底价购买'),
    go_on: pill(320, 96, '喊人来砍'),
  },
  composition: {
    banner: svg(750, 280, `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="#ffe7cf"/><stop offset="1" stop-color="#ffc9a8"/></linearGradient></defs><rect width="750" height="280" fill="url(#g)"/>${drawText('搭着买，更划算', 220, 120, 46, 'fill="#8a4218" font-weight="700"')}${drawText('几件一起带走，每件都便宜', 220, 178, 26, 'fill="#8a4218" opacity=".8"')}<image href="${artwork('🍪')}" x="540" y="110" width="130" height="130"/><image href="${artwork('🫖')}" x="430" y="60" width="170" height="170"/>`),
  },
  goods: {
    cart: sign('<path d="M13 17h6l5 20h18l5-14H21"/><circle cx="27" cy="44" r="1.6"/><circle cx="40" cy="44" r="1.6"/>'),
    add: sign('<path d="M30 18v24M18 30h24"/>'),
  },
  cats: {
    expand: arrow('M18 24l10 10 10-10'),
    ollapse: arrow('M18 32l10-10 10 10'),
  },
  poster: Object.fromEntries(
    Object.entries({
      one: 'M8 8h44v44H8Z',
      two: 'M8 8h20v44H8ZM32 8h20v44H32Z',
      three: 'M8 8h20v44H8ZM32 8h20v20H32ZM32 32h20v20H32Z',
      four: 'M8 8h20v20H8ZM32 8h20v20H32ZM8 32h20v20H8ZM32 32h20v20H32Z',
      five: 'M8 8h20v20H8ZM32 8h20v20H32ZM8 32h12v20H8ZM24 32h12v20H24ZM40 32h12v20H40Z',
    }).map(([count, cells]) => [`pic_${count}`, svg(60, 60, `<path d="${cells}" fill="#b9bec6" stroke="#b9bec6" stroke-width="2" stroke-linejoin="round"/>`)]),
  ),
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

// The handler answers with true when it has sent a picture and with false when the address isn't
// one of its own. It looks into `groups` for each request, while the table itself was filled once
// at load.
paint((url, response) => {
  // The empty first place skips the whole match. /demo-media/mall/cats/expand.svg gives `cats` and
  // `expand`. For another path `exec` returns null, the empty list stands in, and both names
  // become empty text, so the next line finds no group. A query doesn't disturb the match, as
  // `pathname` leaves it out.
  const [, group = '', key = ''] = /^\/demo-media\/mall\/(\w+)\/(\w+)\.svg$/.exec(url.pathname) ?? []
  // The group has to be checked before it is indexed: for an unknown one `groups[group]` would be
  // undefined, and reading a key from it would throw. An unknown group thus gives false, and a key
  // that its group doesn't list, such as `none` in `cats`, gives undefined.
  const picture = Object.hasOwn(groups, group) && groups[group]![key]
  // Covers both misses, and comes before the response is touched, so a request that isn't answered
  // here keeps its headers unchanged.
  if (!picture) return false
  // Browsers show an SVG in an image element only under this type. Both headers must be set before
  // `end` sends them.
  response.setHeader('content-type', 'image/svg+xml')
  // In seconds, so one hour. The address stays the same when a drawing changes, and a browser may
  // go on showing the old one for that long.
  response.setHeader('cache-control', 'max-age=3600')
  response.end(picture)
  return true
})
