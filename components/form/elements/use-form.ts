import { computed, inject, nextTick, provide, ref, shallowRef, type InjectionKey } from 'vue'
import { $tips } from '@/core/base/dialogs'
import { hasAnswer, isHidden } from '@/core/forms/answers'
import type { FormElement, FormRule } from '@/core/records/form'
import { formulaAmount, type Amount, type Priced } from '@/core/forms/formula'
import { applyRules } from '@/core/forms/rules'
import { whenPutAside } from '@/core/use/memory'
import { useKeepAnswers } from '../keep-answers'

/** What a control reports: its element's place in the form, and the answer. */
export interface Answered {
  index: number
  value: unknown
}

interface FormContext {
  /** Reports what stands there before anybody has answered. */
  preset: (report: () => void) => void
  /** Something is being typed that will be reported when its field is left. */
  type: () => void
  /** A form is not sent before this has come to an end. */
  track: (upload: Promise<unknown>) => void
  /** An answer was changed to what can be had, or a file did not arrive: a form that is being sent waits until that was seen. */
  hold: () => void
  /** The answers have served their purpose: the page can be left without a question. */
  done: () => void
  /** What the formula of a calc element comes to. */
  calculate: (index: number) => Amount
}

/** A field reports when it loses the focus, up to so many milliseconds before the tap that took it reaches the button. */
const BLINK = 500
const formKey: InjectionKey<FormContext> = Symbol('form')

const alone: FormContext = {
  preset: (report) => report(),
  type: () => {},
  track: () => {},
  hold: () => {},
  done: () => {},
  calculate: () => ({ amount: '0' }),
}
/** The form around a control; a control that stands alone gets a stand-in. */
export const useFormContext = (): FormContext => inject(formKey, alone)

/** By these, rules, formulas and prices name the elements. One side may write a number, the other text. */
const names = new Set(['key', 'k', 'ignore', 'calendar_key'])

/** A copy in which what is null is missing, so that no control stumbles over it. */
const copyOf = <T>(list: T[] | undefined): T[] =>
  JSON.parse(JSON.stringify(list ?? []), (name, value) => {
    if (Array.isArray(value)) return value.filter((one) => one !== undefined)
    return typeof value === 'number' && names.has(name) ? String(value) : (value ?? undefined)
  })

/** What somebody has chosen of a list in which a rule has ticked something as well. */
const ownPart = (now: unknown, shown: any, before: any) =>
  Array.isArray(now) ? now.filter((label) => before?.includes(label) || !shown.includes(label)) : now

/** What is being typed is reported when its field is left. */
const leaveField = () => void (document.activeElement instanceof HTMLElement && document.activeElement.blur())

/** An answer, with the question to which it was given. */
type Given = Pick<FormElement, 'id' | 'value'> & { title?: string }

/** The elements of a form with their answers, and what follows from them. `name` tells several forms of one page apart. */
export function useForm(bought: () => Pick<Priced, 'price' | 'stock'> = () => ({ price: 0, stock: 0 }), name?: string) {
  const elements = ref<FormElement[]>([])
  const hidden = shallowRef<ReadonlySet<string>>(new Set())
  const uploads = new Set<Promise<unknown>>()
  let heldAt = 0
  let rules: FormRule[] = []

  const state = (): Priced => ({ elements: elements.value, hidden: hidden.value, ...bought() })
  function calculate(index: number): Amount {
    const element = elements.value[index]!
    return formulaAmount(element.data.calc ?? [], state(), [element])
  }

  /** What the shopper has chosen where a rule chooses now, by element. It comes back when the rule's reason is withdrawn. */
  let ownAnswers = new Map<number, unknown>()
  function follow() {
    for (const [at, answer] of ownAnswers) elements.value[at]!.value = answer
    ownAnswers = new Map()
    const settled = applyRules(elements.value, rules)
    hidden.value = settled.hidden
    for (const [at, answer] of settled.answers) {
      const element = elements.value[at]!
      // A choice that was hidden comes back unticked.
      if (!isHidden(element, settled.hidden)) ownAnswers.set(at, element.value)
      element.value = answer
    }
    for (const [at, element] of elements.value.entries()) if (element.id === 'calc') element.value = calculate(at).amount ?? ''
  }

  const isAnswered = ref(false)
  let isPreset = false
  /** The answers from before the phone has loaded the page anew, until their questions have come. */
  const earlier = shallowRef<Given[]>()
  const given = computed({
    get: () =>
      earlier.value ?? elements.value.map(({ id, data, value }, at): Given =>
        ({ id, title: data.title, value: ownAnswers.has(at) ? ownAnswers.get(at) : value })),
    set: (found) => (earlier.value = found),
  })
  whenPutAside(leaveField)
  const kept = useKeepAnswers({ given }, () => isAnswered.value || earlier.value !== undefined, undefined, name)

  provide(formKey, {
    calculate,
    preset(report) {
      isPreset = true
      report()
      isPreset = false
    },
    type: () => void (isAnswered.value = true),
    hold: () => void (heldAt = Date.now()),
    done() {
      isAnswered.value = false
      kept.done()
    },
    track(upload) {
      isAnswered.value = true
      uploads.add(upload)
      void upload.finally(() => uploads.delete(upload))
    },
  })

  return {
    elements,
    hidden,
    state,
    isUnsaved: kept.isUnsaved,
    /** Begins with a form's elements as they were configured, and with what was answered before a load. */
    open(list: FormElement[] | undefined, logic?: FormRule[]) {
      rules = copyOf(logic)
      ownAnswers = new Map()
      const answers = earlier.value
      earlier.value = undefined
      // Some back ends write an empty answer where nobody has given one.
      elements.value = copyOf(list).flatMap(({ id, data }) => (data ? { id, data } : []))
      for (const [at, element] of elements.value.entries()) {
        const answer = answers?.[at]
        if (answer?.id === element.id && answer.title === element.data.title) element.value = answer.value
      }
      isAnswered.value = answers !== undefined
      follow()
    },
    updateValue({ index, value }: Answered) {
      const element = elements.value[index]
      if (!element) return
      // A new answer ends the hold. While files are on their way it may be one of them, which does not make up for one that failed.
      if (!uploads.size) heldAt = 0
      if (!isPreset && hasAnswer({ ...element, value })) isAnswered.value = true
      const isChange = element.value !== undefined
      if (ownAnswers.has(index)) ownAnswers.set(index, ownPart(value, element.value, ownAnswers.get(index)))
      else element.value = value
      follow()
      // A rule sets this answer, so without a message the tap would seem to have missed.
      const isOverruled = JSON.stringify(element.value) !== JSON.stringify(value) && !isHidden(element, hidden.value)
      if (isChange && isOverruled) $tips.showToast('这一项由其他选择决定')
    },
    /**
     * Before a form is sent: what is being typed is reported when its field is left, and files may still be on their way.
     * Answers false when something came out otherwise than was typed; that was told, and has to be seen first.
     */
    async takePending(): Promise<boolean> {
      const tapped = Date.now()
      leaveField()
      if (uploads.size) {
        $tips.showLoading({ title: '正在上传文件', mask: true })
        while (uploads.size) await Promise.allSettled(uploads)
        $tips.hideLoading()
      }
      await nextTick()
      return heldAt < tapped - BLINK
    },
  }
}
