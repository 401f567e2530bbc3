/** The Enter key follows whatever calls itself a link, as it does a real one. */
addEventListener('keydown', ({ key, target }) => {
  if (key === 'Enter' && target instanceof HTMLElement && target.matches('[role=link]')) target.click()
})
