import { isTurning, tapBack, topPage } from '@/core/screens/stack'

/** What these keys press though the browser knows no such link or button: the rows of wheels are some. */
const pressed: Record<string, string> = {
  Enter: '[role=link], [role=button], [role=radio]',
  ' ': '[role=button], [role=radio]',
}

/**
 * While a word is put together, this key only takes its letters. Nothing but the old code of such a key tells that: Safari ends the
 * composition first, and Android's keyboards still put the last word together when somebody sends what they have typed.
 */
const takesLetters = ({ key, keyCode }: KeyboardEvent) => key === 'Enter' && keyCode === 229
addEventListener('keydown', (stroke) => takesLetters(stroke) && stroke.stopImmediatePropagation(), { capture: true })

addEventListener('keydown', (stroke) => {
  const { key, target, isComposing } = stroke
  // A page that has done its work lies under glass until it goes. Its fields would still send their form again.
  if (key === 'Enter' && isTurning.value) return stroke.preventDefault()
  // Escape closes what lies over the page, as pictures over the whole screen do for whoever looks. While words are put
  // together it only takes back the last signs.
  if (key === 'Escape' && !isComposing && (topPage.value?.layers.length || topPage.value?.route === '/preview-image')) tapBack()
  if (!pressed[key] || !(target instanceof HTMLElement) || !target.matches(pressed[key]) || target.matches('button, a')) return
  // The page that opens may take the focus at once: the same stroke must not send its form.
  stroke.preventDefault()
  target.click()
})
