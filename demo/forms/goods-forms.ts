import { $api } from '@/core/backend/api'
import { answerOf, isHidden, lastFailure } from '@/core/forms/answers'
import type { Priced } from '@/core/forms/formula'
import { numberWithin, rangeOf, rangeText } from '@/core/forms/number-range'
import { applyRules } from '@/core/forms/rules'
import type { FormElement, FormRecord, GoodsForm } from '@/core/records/form'
import { member } from '../account/users'
import { example, refuse, serve } from '../frame'
import { findGoods } from '../goods/goods'
import { checkAnswered } from '../upload'
import { goodsForms } from './data/goods-forms'
import { sentBefore, submitForm } from './submitted'

const goodsFormOf = (goods_id: string | number): GoodsForm => goodsForms[Number(goods_id)] ?? refuse('这件商品不需要填写表单')

/** The mall's own form with the answers that were sent, as its rules leave them; nothing else counts of what was sent. */
export function answeredForm({ form_data, logic_data }: GoodsForm, records: FormRecord[]): Pick<Priced, 'elements' | 'hidden'> {
  const elements: FormElement[] = form_data.map((element) => {
    const record = records.find(({ unique, key }) => unique === element.data.key && key === element.id)
    return { ...element, value: record?.value ?? undefined }
  })
  const { hidden, answers } = applyRules(elements, logic_data)
  for (const [at, answer] of answers) elements[at]!.value = answer
  return { elements, hidden }
}

/** What is wrong with an answer that no control gives: a number out of its range, or a choice that is not on offer, would cost nothing. */
function foreignAnswer(element: FormElement): string | undefined {
  const { title, list = [] } = element.data
  const answer = answerOf(element)
  if (answer === null) return undefined
  if (element.id === 'number-in') {
    const range = rangeOf(element.data)
    return numberWithin(String(answer), range).isChanged ? `${title}：${rangeText(range)}` : undefined
  }
  if (element.id !== 'radio' && element.id !== 'select') return undefined
  const chosen = [answer].flat()
  return list.filter(({ label }) => chosen.includes(label)).length < chosen.length ? `请重新选择${title}` : undefined
}

serve($api.goods.form_data, ({ id }) => ({ customization_data: goodsFormOf(id) }))

serve($api.order.goods_form, ({ goods_id, form_data, token }, session) => {
  const user = member(session)
  const earlier = sentBefore(session, user.id, token)
  if (earlier) return { form_id: earlier.id }
  const form = goodsFormOf(goods_id)
  const records: FormRecord[] = JSON.parse(form_data)
  checkAnswered(records, session)
  const { elements, hidden } = answeredForm(form, records)
  const shown = elements.filter((element) => !isHidden(element, hidden))
  const error = lastFailure(elements, hidden) || shown.map(foreignAnswer).find(Boolean)
  if (error) refuse(error)
  const { id } = submitForm(session, {
    user_id: user.id,
    form_list_name: form.name,
    goods_id: findGoods(goods_id, session).id,
    form_data: records,
    token,
    state: 'open',
  })
  return { form_id: id }
})

example('/pages/goods/goods-form', {
  goods_id: 808, stock: 1, price: '88.00', date: '{"data":[]}', attr_groups: '[]',
  mch_list: JSON.stringify([{ mch_id: 0, goods_list: [{ id: 808, attrs: [], num: 1, cat_id: 0, goods_attr_id: 808000 }] }]),
})
