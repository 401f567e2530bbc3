import { halfWidth } from '@/core/base/half-width'

const isForNumbers = (field: EventTarget | null): field is HTMLInputElement =>
  field instanceof HTMLInputElement && /^(decimal|numeric|tel)$/.test(field.inputMode || field.type)

/**
 * What is typed or pasted as "１２。５" reaches whatever reads a field for numbers as "12.5"; some phones have a comma in place of the
 * point. Without its point, a sum would become ten times as much.
 */
function makePlain(field: HTMLInputElement) {
  const { value, selectionStart: caret } = field
  // Each sign gets one in its place, so the cursor stays where it was.
  const text = halfWidth(value)
  const plain = field.type === 'tel' ? text : text.replace(/。|,(?=\d{0,2}$)/, '.')
  if (plain === value) return
  field.value = plain
  field.setSelectionRange(caret, caret)
}

addEventListener('input', (event) => {
  const { target } = event
  if (!isForNumbers(target)) return
  if (!(event as InputEvent).isComposing) makePlain(target)
  // Some keyboards put even a point together. It can't be changed before it stands there, and nobody is to read it until then.
  else if (/[^\d.]/.test(target.value)) event.stopImmediatePropagation()
}, { capture: true })
addEventListener('compositionend', ({ target }) => isForNumbers(target) && target.dispatchEvent(new Event('input', { bubbles: true })))
