import type { FormElement, FormToken } from '@/core/records/form'
import { answerOf, isHidden, isStored } from './answers'
import { cut, decimalText, exact, isAbove, minus, over, plus, times, type Exact } from './decimal'

/** What a formula reads: the answers, and what is bought. */
export interface Priced {
  elements: FormElement[]
  hidden: ReadonlySet<string>
  /** Of one piece. */
  price: number | string
  stock: number | string
}

/** The amount with at most two decimals, or why there is none. */
export type Amount = { amount: string; error?: undefined } | { amount?: undefined; error: string }

const INVALID = '数据填写有误，请重新填写后提交'
const TOO_MUCH = '数值超过1亿  请核对数据'
const MOST = exact('99999999.99')!

const signs: Record<string, string> = { add: '+', sub: '-', multiply: '*', except: '/', 'bracket-left': '(', 'bracket-right': ')' }
const operators: Record<string, (left: Exact, right: Exact) => Exact | undefined> = { '+': plus, '-': minus, '*': times, '/': over }
const rank = (sign: string | undefined) => (sign === '*' || sign === '/' ? 2 : sign === '+' || sign === '-' ? 1 : 0)

/** Evaluates an expression such as "2*(3+4)"; undefined when it is none. */
function evaluate(expression: string): Exact | undefined {
  const values: (Exact | undefined)[] = []
  const waiting: string[] = []
  let isBroken = false
  function apply() {
    const [right, left, sign] = [values.pop(), values.pop(), waiting.pop()!]
    isBroken ||= !operators[sign]
    values.push(left && right && operators[sign]?.(left, right))
  }
  for (const token of expression.match(/[\d.]+|[^\d.]/g) ?? []) {
    if (/[\d.]/.test(token)) {
      values.push(exact(token))
      continue
    }
    while (rank(token) && rank(waiting.at(-1)) >= rank(token)) apply()
    if (token !== ')') waiting.push(token)
    else {
      while (waiting.length && waiting.at(-1) !== '(') apply()
      if (!waiting.pop()) return undefined
    }
  }
  while (waiting.length) apply()
  return isBroken ? undefined : values[0]
}

const numberText = (value: unknown) => (exact(value) ? String(value) : '0')

/** What an element counts in a formula; undefined for kinds that are no numbers. */
function worthOf(element: FormElement, state: Priced, within: FormElement[]): string | undefined {
  const { default_var, list = [], calc = [] } = element.data
  const otherwise = numberText(default_var)
  const answer = isHidden(element, state.hidden) ? null : answerOf(element)
  if (element.id === 'number-in') return isHidden(element, state.hidden) ? otherwise : numberText(answer)
  // Where a formula comes round to itself, the element counts as nothing.
  if (element.id === 'calc')
    return isHidden(element, state.hidden) || within.includes(element) ? '0' : formulaAmount(calc, state, [...within, element]).amount
  const chosen = list.filter(({ label }) => [answer ?? []].flat().includes(label))
  if (element.id === 'radio') return chosen.length ? numberText(chosen[0]!.var) : otherwise
  if (element.id !== 'select') return undefined
  if (!chosen.length) return otherwise
  return decimalText(chosen.reduce<Exact>((sum, option) => plus(sum, exact(option.var) ?? [0n, 1n]), [0n, 1n]))
}

function textOf({ type, ignore = '', label }: FormToken, state: Priced, within: FormElement[]): string | undefined {
  if (type === 'operation') return signs[ignore]
  if (type === 'const') return String(label)
  const { price, stock, elements } = state
  if (ignore === 'goods-price') return decimalText(times(exact(price) ?? [0n, 1n], exact(stock) ?? [0n, 1n]))
  if (ignore === 'alone-price') return numberText(price)
  if (ignore === 'alone-num') return numberText(stock)
  const element = elements.find((one) => isStored(one) && one.data.key === ignore)
  return element && worthOf(element, state, within)
}

/** What a formula comes to. `within` are the elements whose own formulas are being worked out. */
export function formulaAmount(tokens: FormToken[], state: Priced, within: FormElement[] = []): Amount {
  const texts = tokens.map((token) => textOf(token, state, within))
  const result = texts.includes(undefined) ? undefined : evaluate(texts.join(''))
  if (!result || result[0] < 0n) return { error: INVALID }
  return isAbove(result, MOST) ? { error: TOO_MUCH } : { amount: cut(result) }
}

/** What a goods form's purchase costs: by its formula, without one the price times the quantity. */
export const purchasePrice = (tokens: FormToken[] | undefined, state: Priced): Amount =>
  formulaAmount(tokens?.length ? tokens : [{ type: 'variable', ignore: 'goods-price', label: '' }], state)
