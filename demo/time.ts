const two = (value: number) => String(value).padStart(2, '0')

/** A moment as the back end writes it: "2026-01-31 09:00:00", in the mall's local time. */
export function localTime(moment: number): string {
  const at = new Date(moment)
  const day = [at.getFullYear(), two(at.getMonth() + 1), two(at.getDate())].join('-')
  return `${day} ${[at.getHours(), at.getMinutes(), at.getSeconds()].map(two).join(':')}`
}
