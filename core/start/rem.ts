/**
 * Phones can enlarge the text of a web view, and in some of them the rem grows with it, on which all sizes hang: pages
 * then run past the screen. A ruler as wide as the page tells, also when the setting changes under an open page.
 */
export function keepRem() {
  const ruler = document.createElement('div')
  ruler.style.cssText = 'position: fixed; width: 7.5rem; visibility: hidden'
  document.body.append(ruler)
  let scale = 1
  new ResizeObserver(() => {
    const growth = ruler.offsetWidth / Math.min(document.documentElement.clientWidth, 480)
    if (Math.abs(growth - 1) < 0.01) return
    scale /= growth
    document.documentElement.style.setProperty('--rem-scale', String(scale))
  }).observe(ruler)
}
