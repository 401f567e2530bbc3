/*
 * Serves the mall's home pages and lets the demo's operator choose which one opens by default. A
 * request looks up its page by number, calls that entry's make for the session and adds the time.
 * The desk writes its choice into the object that defaultHome returns, where the next request
 * finds it. A form page repeats its own number as the second argument of formHome, so the two must
 * change together.
 */
import { $api } from '@/core/backend/api'
import { timeText } from '@/core/base/time'
import type { HomeRecord } from '@/core/records/diy'
import { desk } from '../desk'
import { example, keep, refuse, serve, type Session } from '../frame'
import { formHome } from '../forms/page-forms'
import { eventHome } from './data/home-activities'
import { decorationHome, leadingHome, longHome, mallHome, sampleHome } from './data/home-pages'

/** The home pages that the mall's owner has put together; the number is the `page_id` that asks for one. */
const pages: Record<number, { name: string; make: (session: Session) => Omit<HomeRecord, 'time'> }> = {
  1: { name: '装修首页', make: decorationHome },
  2: { name: '长首页：40 个模块，300 件商品', make: longHome },
  3: { name: '跳转到分类页的首页', make: leadingHome },
  4: { name: '固定布局', make: mallHome },
  5: { name: '模块陈列室：每种模块和样式', make: sampleHome },
  6: { name: '活动、签到、地图与专题', make: eventHome },
  7: { name: '免费报名表单', make: formHome(1, 7) },
  8: { name: '付费表单：票种、数量、按晚计价', make: formHome(2, 8) },
  9: { name: '名额已满的表单', make: formHome(3, 9) },
  10: { name: '自己定价的表单', make: formHome(4, 10) },
}

/** Which of them opens when none is asked for. */
const defaultHome = keep(() => ({ id: 1 }))

serve($api.index.tplIndex, ({ page_id }, session) => {
  // A page_id that is absent, 0 or not a number falls back to the default; a number without an
  // entry, such as 99, is refused.
  const page = pages[Number(page_id) || defaultHome(session).id] ?? refuse('页面不存在')
  return { ...page.make(session), time: timeText() } as HomeRecord
})

serve($api.index.indexWechat, () => null)

/** Codes printed on the demo's posters, by token. */
const codes: Record<string, { path: string; data?: Record<string, string | number> }> = {
  orange: { path: 'pages/goods/goods', data: { id: 101, user_id: 2 } },
  home: { path: 'pages/index/index' },
}
// A token that isn't listed is answered as an expired code.
serve($api.default.qrcode_parameter, ({ token }) => ({ detail: codes[token] ?? refuse('小程序码已失效') }))

example('/pages/index/index', { page_id: 1 })

desk(
  '首页',
  (session) =>
    Object.entries(pages)
      .map(([id, { name }]) => `<p><button name="home" value="${id}">${name}</button>${Number(id) === defaultHome(session).id ? ' ✓' : ''}`)
      .join('') + '<p><small>手机会把首页保存十分钟，“我的”里清理缓存后立即更换。</small>',
  ({ home }, session) => {
    // The button's value is a key of pages. Requests without a page_id follow it from now on, and
    // the tick in the list moves along.
    defaultHome(session).id = Number(home)
    return `首页已换成“${pages[Number(home)]?.name}”`
  },
)
