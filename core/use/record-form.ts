import { ref, type Ref } from 'vue'
import { deepClone } from '@/core/base/since-2021'
import { hasTyped, seenUnder, withTyped } from '@/core/forms/typed'
import { useKept, type Parts } from './keep-changes'

/**
 * A form over a record that somebody else may change while it is filled in. `empty` names what the record may leave out.
 * What was typed is there again when the phone loads the page anew, and with it what it was meant for, the `parts`; hand
 * `kept` to `keep-changes`.
 */
export function useRecordForm<Form extends object>(empty?: Partial<Form>, parts?: Parts) {
  const form = ref({}) as Ref<Form>
  /** The record as it was read last; it goes along with what is saved. */
  const seen = ref({}) as Ref<Form>
  /** Shows the record as it is by now, but for what was typed. Texts that it leaves out are empty. */
  function take(loaded: { [Name in keyof Form]: Form[Name] | undefined }) {
    const now = Object.fromEntries(Object.entries({ ...empty, ...loaded }).map(([name, value]) => [name, value ?? ''])) as Form
    form.value = withTyped(form.value, seen.value, now)
    // What was typed before a load was meant for what stood there then. A refusal tells what a colleague has made of it since.
    seen.value = deepClone(isResumed ? seenUnder(form.value, seen.value, now) : now)
    isResumed = false
  }
  const hasChanged = () => hasTyped(form.value, seen.value)
  const kept = useKept({ form, seen, ...parts }, hasChanged)
  let isResumed = kept.found !== undefined
  return { form, seen, take, hasChanged, kept }
}
