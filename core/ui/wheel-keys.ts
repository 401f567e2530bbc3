/** Turns a wheel by so many rows, and leaves what is chosen. */
const turn = (row: HTMLElement, rows = 0) => (row.parentElement!.style.marginTop = rows ? `${rows * row.offsetHeight}px` : '')

const rowOf = ({ target }: Event) => (target as HTMLElement).closest<HTMLElement>('.van-picker-column__item')

function turnBack(event: Event) {
  const row = rowOf(event)
  if (row) turn(row)
}

/**
 * Wheels for whoever has only keys. The row that the focus has reached lies under the mark, where the Enter key chooses it;
 * a wheel that is left without that shows again what is chosen.
 */
export const wheelKeys = {
  onFocusin(event: Event) {
    const row = rowOf(event)
    // Under a finger, the rows must stay where they are.
    if (!row?.matches(':focus-visible')) return
    const rows = [...row.parentElement!.children]
    turn(row, rows.findIndex((one) => one.matches('.van-picker-column__item--selected')) - rows.indexOf(row))
  },
  onFocusout: turnBack,
  onClick: turnBack,
  // Browsers scroll to what has the focus. The mark would lie on a row that is not chosen.
  onScrollCapture: ({ target }: Event) => void ((target as HTMLElement).scrollTop = 0),
}

/**
 * A flicked wheel runs for a second, and only tells its choice when it has stopped. Where somebody taps a button meanwhile,
 * such as "确认", the row counts at which it was going to stop. Other wheels go on: what they offer may depend on this one.
 */
document.addEventListener(
  'click',
  ({ target }) => {
    if ((target as Element).closest('.van-picker__columns')) return
    for (const wheel of document.querySelectorAll('.van-picker-column__wrapper')) wheel.dispatchEvent(new Event('transitionend'))
  },
  true,
)
