/*
 * Describes the questions asked for items 808 and 807, the price formula in each form's last
 * element, and the rules that link answers. Formulas and rules name elements by their titles, so a
 * renamed title has to be changed there too. The options add their worth to the price: four
 * carriages with 汽笛 and 布袋 make a 定制费 of 4 * 6 + 12 + 9.9 = 45.9. The two elements with `has_show`
 * 0 are the ones their form's rule names with -1.
 */
import type { GoodsForm } from '@/core/records/form'
import { picture } from '../../pictures'
import { agreement, ask, formula, needed, options, rule } from './build'

/**
 * `calc` needs single blanks between its pieces, because `formula` splits on them: `( 单价 + 定制费 ) *
 * 数量` becomes seven tokens. 单价 and 数量 are known figures, while 定制费 stays a reference to the
 * element of that title.
 */
const bar = (calc: string, title = '提交定制') => ({
  id: 'form-goods-button',
  data: { title, key: 'submit', btn_title: '提交并结算', calc: formula(calc), btn_radius: 34, input_padding: 24, total_color: '#ff4544', limit_color: '#eeeeee' },
})
/**
 * Made without `ask`, so it has no title, no key and none of the shared looks.
 */
const space = { id: 'empty', data: { height: 20, background: '#f7f7f7' } }
/**
 * The text is set into HTML unchanged, so it may contain markup.
 */
const note = (content: string) => ({ id: 'image-text', data: { content: `<p style="padding-top:12px;font-size:14px;color:#707070">${content}</p>`, bg: '#ffffff' } })

/** Goods that are made to measure, by their id. */
export const goodsForms: Record<number, GoodsForm> = {
  808: {
    name: '定制积木火车',
    form_data: [
      note('每节车厢刻一个字母。填好后三天内制作，做好前可以随时联系客服修改。'),
      ask('input', '孩子的名字', { ...needed, mode: 1, allow: ['letter'], min: 2, max: 10, placeholder: '拼音或英文，最多十个字母' }),
      ask('number-in', '车厢节数', { ...needed, number_type: 'int', number_min: 2, number_max: 10, unit: '节', default_var: 0 }),
      ask('select', '加装配件', {
        mode: 4, min: 0, max: 2, height: 150, inactive_color: '#eeeeee',
        list: options({ 汽笛: 12, 小树: 8, 信号灯: 15 }).map((one, at) => ({ ...one, img: picture({ of: ['📯', '🌲', '🚦'][at]!, bg: 'cream', view: 'icon', w: 200, h: 200 }) })),
      }),
      ask('radio', '包装', { ...needed, mode: 3, inactive_color: '#f3f4f6', list: options({ 简装: 0, 布袋: 9.9, 礼盒: 20 }) }),
      ask('radio', '附贺卡', { mode: 1, list: options({ 要: 0, 不要: 0 }) }),
      ask('text', '贺卡上写什么', { ...needed, has_show: 0, max: 60, height: 160, placeholder: '我们手写在卡片上' }),
      ask('calc', '定制费', { calc: formula('车厢节数 * 6 + 加装配件 + 包装'), unit: ' 元 / 列' }),
      space,
      ask('menu', '希望哪天做好', { type: 'date', type_data: { date: { type: 'date', is_now: 1 } } }),
      ask('uimage', '参考图片', { type: 'ordinary', min_num: 0, max_num: 3 }),
      agreement('定制说明', '一、定制商品按您填写的内容单独制作，请核对名字和节数。\n\n二、开始制作前可以取消，全额退款；开始制作后不支持无理由退换。\n\n三、榉木的纹理和颜色每块都不相同，这不是瑕疵。\n\n四、零件较小，请在大人陪伴下给三岁以上的孩子玩。\n\n五、收到时如有破损，请在四十八小时内拍照联系客服，我们重新制作破损的部分。\n\n六、您上传的图片只用于这次制作，完成后三十天删除。'),
      bar('( 单价 + 定制费 ) * 数量'),
    ],
    logic_data: [rule({ 附贺卡: '要' }, { 贺卡上写什么: -1, 包装: '礼盒' })],
  },
  807: {
    name: '入住登记',
    form_data: [
      ask('input', '入住人', { ...needed, max: 20, placeholder: '身份证上的姓名' }),
      ask('input', '联系电话', { ...needed, mode: 2, min: 11, max: 11, placeholder: '营地用它联系您' }),
      ask('menu', '大约几点到', { ...needed, type: 'time', type_data: { time: { show_type: '', limit_time: 60, start_list: [{ time: ['15:00', '21:00'] }] } } }),
      ask('radio', '带宠物', { ...needed, mode: 1, list: options({ 不带: 0, 带: 0 }) }),
      ask('number-in', '几只', { ...needed, has_show: 0, number_type: 'int', number_min: 1, number_max: 3, unit: '只', default_var: 0 }),
      ask('number-in', '加睡袋', { number_type: 'int', number_min: 0, number_max: 4, unit: '个', default_var: 0 }),
      ask('position', '从哪里出发', { placeholder: '方便我们告诉您路况' }),
      bar('商品价格 + 几只 * 30 + 加睡袋 * 25'),
    ],
    logic_data: [rule({ 带宠物: '带' }, { 几只: -1 })],
  },
}
