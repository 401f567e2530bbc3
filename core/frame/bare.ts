const PICTURES = 'img, svg, canvas, video, iframe, input, textarea, [role=status]'

/** Whether nothing shows in a page but the bars at its edges, without a word typed there. What still loads counts as shown. */
export function isBare(element: Element, isInBar = false): boolean {
  const { display, position, height } = getComputedStyle(element)
  if (display === 'none') return true
  isInBar ||= /fixed|sticky/.test(position) && parseFloat(height) < innerHeight / 3
  if ((element as HTMLInputElement).value || (!isInBar && element.matches(PICTURES))) return false
  return [...element.childNodes].every((node) =>
    node instanceof Element ? isBare(node, isInBar) : isInBar || !(node instanceof Text && node.data.trim()),
  )
}
