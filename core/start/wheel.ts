import { topPage } from '@/core/screens/stack'

/** On a desk the mall is a column in the middle of a wide window. Beside it, the wheel moves the page as well. */
addEventListener('wheel', ({ target, deltaY }) => {
  const page = topPage.value
  if (!(target as Element).closest('#app') && !page?.locks.value) page?.element?.scrollBy({ top: deltaY, behavior: 'instant' })
}, { passive: true })
