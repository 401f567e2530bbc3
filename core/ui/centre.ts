/** Scrolls a strip or a column, and nothing around it, until one of its children stands in the middle. */
export function scrollToCentre(area: HTMLElement | undefined, index: number, behavior: ScrollBehavior = 'smooth') {
  const child = area?.children[index] as HTMLElement | undefined
  if (!area || !child) return
  const left = child.offsetLeft + (child.offsetWidth - area.clientWidth) / 2
  const top = child.offsetTop + (child.offsetHeight - area.clientHeight) / 2
  area.scrollTo({ left, top, behavior })
}
