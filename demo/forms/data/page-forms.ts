/*
 * Defines four forms for decoration pages, each a list of elements that starts with a banner and
 * ends with the button that submits it. Between them they cover the ways a button can charge:
 * nothing at all, several kinds of ticket, one set price, and a suggested amount with `pay_update`
 * 1. Prices are strings in yuan, such as '88.50'. The list is built for a given `now`, so
 * deadlines lie ahead of the moment of the call and not of the moment of loading.
 */
import { timeText } from '@/core/base/time'
import type { ElementData, FormElement } from '@/core/records/form'
import { formTicket } from '../../goods/data/goods'
import { picture } from '../../pictures'
import { agreement, ask, needed, options } from './build'

const DAY = 86400_000

/** A form of a decoration page. What it costs and brings stands in its last element. */
export interface PageForm {
  id: number
  name: string
  /**
   * The button has to stay at the end, so a new question goes in before it.
   */
  list: FormElement[]
}

/**
 * The buttons share this one item and its first variant, whatever they sell; the real titles and
 * prices stand in the button's own data. `formTicket` must have at least one variant, or loading
 * fails here.
 */
const ticket = { id: formTicket.id, attrs: [], attr_id: formTicket.attr[0]!.id }

/**
 * `data` is spread last, so a caller can override any of these defaults. The orchard's tickets do
 * so with `needed`, which turns `is_required` from 0 to 1.
 */
const buttonElement = (title: string, data: ElementData): FormElement => ({
  id: 'button',
  data: {
    title, title_color: '#353535', label_color: '#353535', is_required: 0, bg_color: '#ffffff', box_padding: 24, select_bg: '#ff4544', noselect_bg: '#dddddd',
    btn_height: 88, btn_radius: 44, btn_padding: 24, btn_color: '#ffffff', btn_bg: '#ff4544', btn_border_color: '#ff4544', goods: ticket, ...data,
  },
})
/**
 * All signs in `of` go into one picture, so the banner has a single slide however many are given.
 */
const banner = (of: string[], title: string, subtitle: string): FormElement => ({
  id: 'banner',
  data: { banners: [{ picUrl: picture({ of, bg: 'mint', w: 1500, h: 700, title, subtitle }) }], height: 350, effect: 1, autoplay: 1 },
})
/**
 * `content` is HTML and is passed on unchanged.
 */
const textElement = (content: string): FormElement => ({ id: 'image-text', data: { content, bg: '#ffffff' } })
/**
 * These faces serve twice in the first form: all eight as its `user_list`, and the first two
 * beside the messages in `buy_list`. That list takes faces by position, so it must not grow longer
 * than this one.
 */
const people = ['👩', '👨', '👧', '👦', '👵', '👴', '👩‍🦰', '🧑'].map((of) => ({ icon: picture({ of, bg: 'cream', view: 'icon', w: 120, h: 120 }) }))

/**
 * Some values have to agree within a form. In the first, the countdown and the button both end at
 * `now + 3 * DAY`, and 36 of 48 places fill three quarters of the progress bar. In the second, the
 * calendar's key `stay` is repeated as the button's `calendar_key`, which ties the tickets to the
 * chosen days; changing one without the other breaks that tie.
 */
export const pageForms = (now: number): PageForm[] => [
  {
    id: 1,
    name: '周末手作课报名',
    list: [
      banner(['🧶', '🧵'], '周末手作课', '周六下午 文三路店二楼'),
      {
        id: 'time',
        data: {
          title: '', has_countdown: 1, time_status: 1, time_at: timeText(now + 3 * DAY), c_position: 'center', c_bg_color: '#ff4544', c_text_color: '#ffffff',
          has_card: 1, card_padding_color: '#fff8f0', card_radius: 16, user_count: 36, text: '报名', text_color: '#7a4a12',
          has_progress_bar: 1, progress_item: 36, progress_count: 48, progress_bar_color: '#ff8a3d', progress_bar_end_color: '#ffe2c8',
          user_list: people, buy_list: ['小满刚刚报了名', '两位朋友一起报了名'].map((user_text, at) => ({ user_icon: people[at]!.icon, user_text })),
          scroll_bar_bg_color: '#ffe9d6', scroll_bar_text: '#7a4a12', has_bg: 0, bg_color: '#ffffff', lr_padding: 24,
        },
      },
      ask('input', '怎么称呼您', { ...needed, max: 12 }),
      ask('phone', '手机号', needed),
      ask('menu', '想学什么', { ...needed, type: 'basic', type_data: { basic: [
        { label: '编织', child: [{ label: '围巾' }, { label: '杯垫' }, { label: '小玩偶' }] }, { label: '陶艺', child: [{ label: '茶杯' }, { label: '花器' }] }, { label: '插花' },
      ] } }),
      ask('select', '哪些时间方便', { ...needed, min: 1, max: 2, mode: 3, inactive_color: '#f3f4f6', list: options({ 周六下午: 0, 周日上午: 0, 周日下午: 0 }) }),
      ask('switch', '带孩子一起来', { default: 0, margin: 24, open_text: '会多准备一份材料', close_text: '好的，一份材料', fill_color: '#353535', tips_color: '#ffffff', radius: 12 }),
      ask('text', '想对老师说的话', { max: 100, height: 140 }),
      agreement('报名须知', '请提前十分钟到场。\n如果来不了，请在前一天联系我们，把名额留给别人。'),
      buttonElement('报名', {
        is_pay: 0, btn_title: '免费报名', time_status: 1, time_at: timeText(now + 3 * DAY), before_status: 1, before_text: '报名后我们会打电话确认，确定提交吗？',
        after_send_status: 1, after_send_integral: 50, after_send_coupon: 6,
      }),
    ],
  },
  {
    id: 2,
    name: '果园采摘日',
    list: [
      banner(['🍓', '🧺'], '果园采摘日', '带一篮草莓回家'),
      textElement('<p style="padding-top:12px">门票含一篮草莓（约 1 斤）和果园小火车。儿童票适合一米四以下的孩子，需要大人陪同。</p>'),
      ask('input', '联系人', needed),
      ask('phone', '手机号', needed),
      ask('calendar', '住在果园的日子', {
        ...needed, key: 'stay', is_alone: 0, has_kuatian: 1, place_unit: '晚', place_text: '选择日期', is_now: 1, is_today: '', after_day: 1, end_title: '请选离开的日子',
        is_day: 1, day_max: 5, noactive_color: '#ffecec', select_color: '#ff4544', box_radius: 12,
      }),
      buttonElement('票种', {
        ...needed, is_pay: 1, pay_status: 'much', btn_title: '去支付', has_stock: 1, has_limit_stock_num: 0, goods_unit: '张', has_calendar: 1, calendar_key: 'stay',
        pay_price_list: [
          { key: 'adult', title: '成人票 含早餐', pay_price: '168.00', user_member_price: '168.00', stock_num: 20 },
          { key: 'child', title: '儿童票 一米四以下', pay_price: '88.50', user_member_price: '88.50', stock_num: 6 },
        ],
        after_send_status: 1, after_send_integral: 100,
      }),
    ],
  },
  {
    id: 3,
    name: '新店开业晚宴',
    list: [
      banner(['🍽️', '🥂'], '新店开业晚宴', '一晚十二席'),
      ask('input', '预订人', needed),
      ask('radio', '忌口', { mode: 1, list: options({ 没有: 0, 不吃辣: 0, 素食: 0 }) }),
      buttonElement('预订座位', {
        is_pay: 1, pay_status: 'alone', pay_title: '晚宴一席', pay_price: '299.00', user_member_price: '299.00', pay_update: 0, btn_title: '预订', has_stock: 1,
        has_limit_stock_num: 1, stock_num: 0, goods_unit: '席',
      }),
    ],
  },
  {
    id: 4,
    name: '社区图书角募捐',
    list: [
      banner(['📚', '🏡'], '社区图书角', '您捐多少，我们添多少书'),
      ask('input', '留名', { placeholder: '不留名也可以' }),
      ask('uimage', '想捐的书', { type: 'ordinary', min_num: 0, max_num: 4 }),
      buttonElement('捐款', {
        is_pay: 1, pay_status: 'alone', pay_title: '一份心意', pay_price: '20.00', user_member_price: '20.00', pay_update: 1, btn_title: '捐出心意',
      }),
    ],
  },
]
