/** Twice as wide as it is high, where nothing else gives a picture its size. */
const NOTHING = 'data:image/svg+xml,%3Csvg%20xmlns=%22http://www.w3.org/2000/svg%22%20width=%222%22%20height=%221%22/%3E'

/** A picture that does not exist becomes a quiet field in its place; browsers would draw their sign for a broken one. */
addEventListener('error', ({ target }) => {
  if (!(target instanceof HTMLImageElement)) return
  const address = target.src
  // Some components handle the error themselves and take the picture out at once.
  setTimeout(() => {
    if (!target.isConnected || target.src !== address || address === NOTHING) return
    target.dataset.missing = ''
    target.src = NOTHING
  })
}, true)
addEventListener('load', (event) => {
  if (!(event.target instanceof HTMLImageElement)) return
  // Whoever waits for the picture has heard of the error, and must not take this stand-in for the picture.
  if (event.target.src === NOTHING) event.stopPropagation()
  else delete event.target.dataset.missing
}, true)
