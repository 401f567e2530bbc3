/** The Enter key follows whatever calls itself a link, as it does a real one. */
addEventListener('keydown', (stroke) => {
  const { key, target } = stroke
  if (key !== 'Enter' || !(target instanceof HTMLElement) || !target.matches('[role=link]')) return
  // The page that opens may take the focus at once: the same stroke must not send its form.
  stroke.preventDefault()
  target.click()
})
