import type { FormElement, FormRule } from '@/core/records/form'
import { answerOf, isStored } from './answers'
import { paddedDay } from './days'
import { isSame } from './typed'

/** Enough for rules that build on one another; rules that contradict themselves stop there. */
const ROUNDS = 20

/** What follows from the answers: which elements are hidden, and what the rules have chosen or emptied, by element. */
export interface Settled {
  hidden: ReadonlySet<string>
  answers: ReadonlyMap<number, string | string[] | null>
}

const listOf = (value: unknown) => [value ?? []].flat().map((one) => String(one).trim())
const pieces = (value: unknown) => listOf(value).flatMap((text) => text.split('-').map((piece) => piece.trim()))

/** Whether a menu's answer is what a condition names. */
function menuMatches(answer: any, wanted: string | string[]): boolean {
  if (answer.type === 'date') {
    const [alone, begin, end, day] = [answer.alone_at, answer.begin_at, answer.end_at, listOf(wanted)[0]].map(paddedDay)
    return Boolean(day) && (alone === day || Boolean(begin && end && begin <= day! && day! <= end))
  }
  if (answer.type === 'time') {
    if (!Array.isArray(wanted)) return answer.alone_time === wanted
    const [begin = '', end = begin] = String(answer.text).split(' - ')
    return begin !== '' && begin >= wanted[0]! && end <= wanted[1]!
  }
  if (answer.type === 'store') return listOf(answer.store_id)[0] === listOf(wanted)[0]
  return isSame(pieces(answer.text), pieces(wanted))
}

function matches(kind: string, answer: any, wanted: string | string[]): boolean {
  if (!answer || answer.length === 0) return false
  if (kind === 'menu') return menuMatches(answer, wanted)
  if (kind === 'radio') return answer === [wanted].flat()[0]
  const [first] = [wanted].flat().sort()
  return kind === 'select' && Boolean(first) && answer.includes(first)
}

/** One run through the rules. It begins with what was hidden on opening, so that a rule which no longer holds leaves no trace. */
function runRules(elements: FormElement[], rules: FormRule[], opening: ReadonlySet<string>, before: Settled): Settled {
  const answers = elements.map((element, at) =>
    before.hidden.has(element.data?.key ?? '') ? null : before.answers.has(at) ? before.answers.get(at)! : answerOf(element))
  const hidden = new Set(opening)
  const chosen = new Map<number, string | string[] | null>()
  const named = (key: string) => elements.flatMap((element, at) => (isStored(element) && element.data.key === key ? [at] : []))

  for (const { rule_begin = [], rule_after = [] } of rules) {
    const holds = rule_begin.every(({ k, v }) => named(k).some((at) => matches(elements[at]!.id, answers[at], v)))
    if (!holds || !rule_begin.length) continue
    for (const { k, v } of rule_after) {
      const reached = named(k)
      if (!reached.length) continue
      if (Number(v) === -1) hidden.delete(k)
      else if (Number(v) !== -2) {
        for (const at of reached) {
          const { id, data } = elements[at]!
          const labels = (data.list ?? []).map(({ label }) => label)
          if (!labels.includes(String(v)) || (id !== 'radio' && id !== 'select')) continue
          answers[at] = id === 'radio' ? String(v) : labels.filter((label) => label === v || answers[at]?.includes(label))
          chosen.set(at, answers[at])
        }
      } else if (!hidden.has(k) && !opening.has(k)) {
        hidden.add(k)
        for (const at of reached) answers[at] = null
      }
    }
  }
  for (const key of hidden) {
    for (const at of named(key)) {
      const { id } = elements[at]!
      if (id === 'radio') chosen.set(at, null)
      if (id === 'select') chosen.set(at, [])
    }
  }
  return { hidden, answers: chosen }
}

const textOf = ({ hidden, answers }: Settled) => JSON.stringify([[...hidden].sort(), [...answers].sort(([one], [other]) => one - other)])

/** Works out together what is hidden and what is chosen, until nothing changes any more. */
export function applyRules(elements: FormElement[], rules: FormRule[]): Settled {
  const opening = new Set(elements.flatMap(({ data }) => (data?.key && String(data.has_show) === '0' ? [data.key] : [])))
  let settled: Settled = { hidden: opening, answers: new Map() }
  if (!rules.length) return settled
  for (let round = 0; round < ROUNDS; round++) {
    const next = runRules(elements, rules, opening, settled)
    const isStable = textOf(next) === textOf(settled)
    settled = next
    if (isStable) break
  }
  return settled
}
