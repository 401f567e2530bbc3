import { svg } from '../drawing'
import { artwork } from '../pictures'

/** The head of a back-office page. */
const officeHead = (height: number, from: string, to: string) =>
  svg(750, height, `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><path d="M0 0h750v${height}H0Z" fill="url(#g)"/><g fill="#fff" opacity=".1"><circle cx="660" cy="20" r="170"/><circle cx="90" cy="${height}" r="120"/></g>`)

/** A white drawing on a coloured disc. */
const disc = (colour: string, path: string) =>
  svg(96, 96, `<circle cx="48" cy="48" r="46" fill="${colour}"/><path d="${path}" transform="translate(24 24) scale(2)" fill="none" stroke="#fff" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"/>`)

/** The same, larger, with room for words in the middle. */
const round = (colour: string, path: string) =>
  svg(276, 276, `<circle cx="138" cy="138" r="138" fill="${colour}"/><path d="${path}" transform="translate(102 50) scale(3)" fill="none" stroke="#fff" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round"/>`)

/** An empty sheet, for lists without anything. */
const sheet = (path: string) =>
  svg(320, 320, `<ellipse cx="160" cy="262" rx="108" ry="14" fill="#eceef2"/><rect x="86" y="62" width="148" height="188" rx="14" fill="#fff" stroke="#d8dce3" stroke-width="5"/><path d="${path}" fill="none" stroke="#c3c9d3" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>`)

/** The fruit on the card of a shop's poster. */
export const cardFruit = ['🍊', '🍓', '🍇'].map((of, at) => ({ of, x: 66 + at * 180, y: at === 1 ? 90 : 60 }))

/** What the back offices show beside their records. */
export const officePictures: Record<string, Record<string, string>> = {
  app_admin: {
    bg: officeHead(300, '#5d82ff', '#3f63ee'),
    detail_bg: officeHead(240, '#5d82ff', '#3f63ee'),
    order: disc('#5d82ff', 'M6 3.5h12v17l-3-2-3 2-3-2-3 2ZM9.5 8.5h5M9.5 12.5h5'),
    msg: disc('#ff9f43', 'M5 4.5h14v15H5ZM8.5 12l2.5 2.5 4.5-5'),
    cash: disc('#27c08d', 'M7 4.5l5 6 5-6M12 10.5v9M8 12h8M8 15.5h8'),
    comment: disc('#ff7a7a', 'M5 5h14v10.5h-6L8.5 19v-3.5H5Z'),
    user: disc('#9b7bff', 'M12 4a3.8 3.8 0 1 0 .01 0M5 20c0-4 3-6 7-6s7 2 7 6'),
    no_order: sheet('M118 112h84M118 148h84M118 184h46'),
    no_goods: sheet('M124 130h72l8 74h-88ZM140 146v-18a20 20 0 0 1 40 0v18'),
    line: svg(702, 40, '<path d="M0 20h300M402 20h300" stroke="#d8dce3" stroke-width="2"/><circle cx="351" cy="20" r="5" fill="#c3c9d3"/><circle cx="327" cy="20" r="3" fill="#d8dce3"/><circle cx="375" cy="20" r="3" fill="#d8dce3"/>'),
    no_message: sheet('M112 128h96v64h-56l-20 20v-20h-20Z'),
  },
  clerk: {
    un_qr: round('#ff6a55', 'M4.5 8V4.5H8M16 4.5h3.5V8M19.5 14v3.5H16M8 17.5H4.5V14M4.5 11h15'),
    clerk: round('#ff6a55', 'M4.5 8V4.5H8M16 4.5h3.5V8M19.5 14v3.5H16M8 17.5H4.5V14M4.5 11h15'),
    scan_code_pay: round('#ffa63d', 'M7.5 4l4.5 5 4.5-5M12 9v8M8.5 10.5h7M8.5 13.5h7'),
    order: sheet('M118 112h84M118 148h84M118 184h46'),
    card: sheet('M112 128h96v64h-96ZM112 148h96'),
    detail: officeHead(240, '#ff8a66', '#ff4544'),
  },
  mch: {
    summary_kf_head: svg(560, 265, '<g fill="#fff"><circle cx="280" cy="118" r="86" opacity=".22"/><path d="M222 128a58 58 0 0 1 116 0" fill="none" stroke="#fff" stroke-width="12"/><rect x="210" y="122" width="28" height="50" rx="14"/><rect x="322" y="122" width="28" height="50" rx="14"/><path d="M336 170c0 22-16 32-44 32" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round"/><circle cx="286" cy="202" r="10"/></g>'),
    login_bg: officeHead(300, '#ff8a66', '#ff4544'),
    poster_card: svg(652, 652, `<defs><linearGradient id="g" x2="0" y2="1"><stop stop-color="#ffd9c0"/><stop offset="1" stop-color="#fff6ef"/></linearGradient></defs><rect width="652" height="652" fill="url(#g)"/>${cardFruit.map(({ of, x, y }) => `<image href="${artwork(of)}" x="${x}" y="${y}" width="160" height="160"/>`).join('')}`),
    mch_account_header_bg: officeHead(400, '#ff8a66', '#ff4544'),
    home_bg: officeHead(360, '#ff8a66', '#ff4544'),
    detail_bg: officeHead(240, '#ff8a66', '#ff4544'),
    ...Object.fromEntries(
      Object.entries({
        config: ['#ff9f43', 'M4 9.5l1.5-5h13l1.5 5M5 10v9.5h14V10M4 9.5a2.7 2.7 0 0 0 5.3 0 2.7 2.7 0 0 0 5.4 0 2.7 2.7 0 0 0 5.3 0'],
        goods: ['#ff7a7a', 'M5 8h14l1 12.5H4ZM8.5 10.5V7a3.5 3.5 0 0 1 7 0v3.5'],
        order: ['#5d82ff', 'M6 3.5h12v17l-3-2-3 2-3-2-3 2ZM9.5 8.5h5M9.5 12.5h5'],
        count: ['#27c08d', 'M5 20V12M12 20V5M19 20v-5'],
        account: ['#9b7bff', 'M4 6.5h16v12H4ZM15 12.5h1.5'],
        qrcode: ['#3aa0ff', 'M4.5 4.5h6v6h-6ZM13.5 4.5h6v6h-6ZM4.5 13.5h6v6h-6ZM14 14h.01M19 14v5.5h-5'],
      }).map(([key, [colour, path]]) => [key, disc(colour!, path!)]),
    ),
  },
}
