/** Colours the phone's own bar above the page. */
export function setBarColour(colour: string) {
  document.querySelector('meta[name=theme-color]')?.setAttribute('content', colour)
}
