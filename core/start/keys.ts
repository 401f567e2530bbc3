import { isTurning, tapBack, topPage } from '@/core/screens/stack'

addEventListener('keydown', (stroke) => {
  const { key, target, isComposing } = stroke
  // A page that has done its work lies under glass until it goes. Its fields would still send their form again.
  if (key === 'Enter' && isTurning.value) return stroke.preventDefault()
  // Escape closes what lies over the page, as pictures over the whole screen do for whoever looks. While words are put
  // together it only takes back the last signs.
  if (key === 'Escape' && !isComposing && (topPage.value?.layers.length || topPage.value?.route === '/preview-image')) tapBack()
  // The Enter key follows whatever calls itself a link, as it does a real one.
  if (key !== 'Enter' || !(target instanceof HTMLElement) || !target.matches('[role=link]')) return
  // The page that opens may take the focus at once: the same stroke must not send its form.
  stroke.preventDefault()
  target.click()
})
