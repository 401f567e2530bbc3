/*
 * Supplies two forms that user 1 has already submitted, dated backwards from `now`: 60 hours for
 * the toy train and 30 days for the woodworking class. The train belongs to an item and keeps its
 * price and variant in `made`, while the class belongs to a page form and keeps its price in
 * `cents`, 8800 for 88.00.
 */
import { timeText } from '@/core/base/time'
import type { FormRecord } from '@/core/records/form'
import { picture } from '../../pictures'
import type { Submitted } from '../submitted'

const HOUR = 3600_000
/**
 * The shape of `value` depends on the element named by `key`: an object with `text` for an input,
 * a plain boolean for a switch, a list for pictures, where null stands for an empty place.
 */
const answer = (key: string, label: string, value: unknown): FormRecord => ({ key, label, value, required: 0 })

/** What the shopper has submitted before, the latest first. */
export const earlierForms = (now: number): Submitted[] => [
  {
    id: 1,
    user_id: 1,
    form_list_name: '定制积木火车',
    created_at: timeText(now - 60 * HOUR),
    goods_id: 808,
    state: 'done',
    reply: '车厢已经开始打磨，预计后天发出。照片上的蛋糕很可爱，祝孩子生日快乐！',
    made: { total_price: '88', goods_price: '88.00', number: 1, attr_list: [{ attr_group_name: '颜色', attr_name: '彩色' }], eval_calc_list: [], select_date: [] },
    form_data: [
      answer('input', '孩子的名字', { text: 'XIAOMAN' }),
      answer('text', '想对我们说的话', '请用彩色的车厢，生日那天要用，谢谢！'),
      answer('uimage', '参考图片', [picture({ of: '🚂', bg: 'mint', w: 300, h: 300 }), null, picture({ of: '🎂', bg: 'rose', w: 300, h: 300 })]),
      answer('agreement', '定制说明', { is_check: true, title: '定制说明', content: '定制商品按您填写的内容单独制作，请核对名字。', title_color: '#353535' }),
      answer('form-button', '提交定制', {}),
    ],
  },
  {
    id: 2,
    user_id: 1,
    form_list_name: '亲子木工课',
    created_at: timeText(now - 24 * 30 * HOUR),
    form_list_id: 5,
    cents: 88_00,
    state: 'done',
    form_data: [
      answer('input', '怎么称呼您', { text: '林小满' }),
      answer('phone', '手机号', { mobile: '13800000001' }),
      answer('menu', '哪一场', { type: 'time', text: '14:00 - 16:00' }),
      answer('switch', '带孩子一起来', true),
      answer('button', '选择票种', { title: '一大一小', pay_price: '88.00', num: 1, is_pay: 1 }),
    ],
    gifts: { send_integral: 50 },
  },
]
