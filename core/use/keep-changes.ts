import { isRef, ref, type Ref } from 'vue'
import { dialogs } from '@/core/base/dialogs'
import { SECRET } from '@/core/base/storage'
import { withTyped } from '@/core/forms/typed'
import { useDraft } from './draft'
import { useLayer } from './layer'

/** Browsers pass over the entries of a page that nobody has touched. After a load, a form may be filled in before that. */
const isTouched = ref(globalThis.navigator?.userActivation?.hasBeenActive ?? true)
const touch = () => void (isTouched.value = true)
if (!isTouched.value) for (const event of ['pointerup', 'keydown']) addEventListener(event, touch, { capture: true, once: true })

/**
 * Lets "back" ask before it takes along what was typed. `asks` opens the question; whoever says yes to it leaves with
 * `page.back()`, and closing it sets `asks` to false again. While something is being sent, nobody could read the question.
 */
export function useKeepChanges(hasChanged: () => boolean) {
  const asks = ref(false)
  useLayer(() => isTouched.value && hasChanged() && !asks.value && !dialogs.loading?.mask, () => (asks.value = true))
  return asks
}

/** What a form is filled in with: refs and reactive records, by name. */
export type Parts = Record<string, object>
type Copy = Record<string, any>

/** What may be written down of them, which is no password and no code. */
const copyOf = (parts: Parts): Copy =>
  JSON.parse(JSON.stringify(Object.fromEntries(Object.entries(parts).map(([name, part]) => [name, isRef(part) ? part.value : part])), (name, value) =>
    SECRET.test(name) ? undefined : value,
  ))

const isRecord = (value: unknown) => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Fills a part in again. What was not typed stays as it is by now. */
function fill(part: object, typed: any, before: any) {
  if (!isRef(part)) Object.assign(part, withTyped(typed, before ?? {}, part))
  else if (isRecord(typed) && isRecord(part.value)) part.value = withTyped(typed, Object(before), part.value as object)
  else if (JSON.stringify(typed) !== JSON.stringify(before)) (part as Ref).value = typed
}

export interface Kept {
  /** Whether something stands there that was neither sent nor given up. */
  isUnsaved: () => boolean
  /** The parts as they were left here earlier. They are filled in again already. */
  found?: Copy
  /** The form was sent as it is, or given up, and nobody needs it any more. */
  done: () => void
}

/**
 * Keeps what somebody fills in, so that it is there again when the phone loads the page anew, until it was sent or given up.
 * Call it where the parts stand as they begin, and let "back" ask by `useKeepAnswers` or `keep-changes`.
 */
export function useKept(parts: Parts, hasChanged: () => boolean, name?: string): Kept {
  const before = copyOf(parts)
  /** What was sent, or given up; whatever is typed after that is worth keeping again. */
  const over = ref<string>()
  const isUnsaved = () => hasChanged() && (over.value === undefined || over.value !== JSON.stringify(copyOf(parts)))
  const { found, keep } = useDraft(() => (isUnsaved() ? { before, typed: copyOf(parts) } : undefined), { name })
  if (found) for (const [name, part] of Object.entries(parts)) if (name in found.typed) fill(part, found.typed[name], found.before[name])
  return {
    isUnsaved,
    found: found?.typed,
    done() {
      over.value = JSON.stringify(copyOf(parts))
      keep()
    },
  }
}
