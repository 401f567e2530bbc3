/** Fields in a second at full speed. */
const SPEED = 12

export interface Braking {
  /** Milliseconds until the light stands still. */
  duration: number
  /** Where the light is after so many milliseconds, in fields; the count goes on past the last field. */
  at: (elapsed: number) => number
}

/** Where the light has got to at full speed. A busy phone's first frame may be dated before the start. */
export const turnedAfter = (elapsed: number) => (SPEED * Math.max(0, elapsed)) / 1000

/** Slows the light down evenly, without a jump, so that after two more rounds it stops on a field. */
export function brakeTo(from: number, target: number, fields: number): Braking {
  const distance = 2 * fields + ((((target - from) % fields) + fields) % fields)
  const duration = (2000 * distance) / SPEED
  return {
    duration,
    at: (elapsed) => {
      const time = Math.min(elapsed, duration)
      return from + turnedAfter(time) * (1 - time / (2 * duration))
    },
  }
}
