import type { ElementData, FormElement, FormRule, FormToken } from '@/core/records/form'

/** Looks that the mall's forms share. */
const fields: Partial<ElementData> = {
  is_required: 0, has_show: 1, bg_color: '#ffffff', title_color: '#353535', text_color: '#111111', in_color: '#111111', placeholder_color: '#707070',
  place_color: '#707070', border_color: '#e8e8e8', padding_color: '#f7f7f7', fill_color: '#f7f7f7', pd_color: '#f7f7f7',
  style: 2, list_style: 2, inputPadding: 24, input_padding: 24, box_padding: 24, radius: 12, input_radius: 12,
  active_color: '#ff4544', active_text_color: '#ffffff',
}

/** An element; its key is its title unless another is given. */
export const ask = (id: string, title: string, data: ElementData = {}): FormElement => ({ id, data: { ...fields, title, key: title, ...data } })
export const needed = { is_required: 1 }

/** A choice, with what each option counts in the formula. */
export const options = (list: Record<string, number>) => Object.entries(list).map(([label, worth]) => ({ label, value: false, var: worth }))

/** "when" these answers are given, "then" these elements show, hide or take an answer. */
export const rule = (when: Record<string, string | string[]>, then: Record<string, string | number>): FormRule => ({
  rule_begin: Object.entries(when).map(([k, v]) => ({ k, v })),
  rule_after: Object.entries(then).map(([k, v]) => ({ k, v })),
})

const signs: Record<string, string> = { '+': 'add', '-': 'sub', '*': 'multiply', '/': 'except', '(': 'bracket-left', ')': 'bracket-right' }
const figures: Record<string, string> = { 单价: 'alone-price', 数量: 'alone-num', 商品价格: 'goods-price' }

/** A price formula as the back office stores it, written with blanks between its pieces. */
export const formula = (text: string): FormToken[] =>
  text.split(' ').map((label, id) =>
    signs[label] ? { id, type: 'operation', ignore: signs[label], label }
    : /^\d/.test(label) ? { id, type: 'const', label }
    : { id, type: 'variable', ignore: figures[label] ?? label, label })

export const agreement = (title: string, content: string): FormElement =>
  ask('agreement', title, {
    ...needed, content, is_read: 1, height: 900, radius: 12, inputPadding: 40, title_color: '#353535', content_color: '#666666', text_color: '#666666',
    over_color: '#ff4544', open_color: '#cccccc', fill_color: '#ffffff',
  })
