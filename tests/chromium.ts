import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

/** The Chromium of the setting CHROMIUM, or one that is on the machine. */
export function findChromium(): string {
  const places = process.env.CHROMIUM
    ? [process.env.CHROMIUM]
    : (process.env.PATH ?? '').split(delimiter).flatMap((folder) => names.map((name) => join(folder, name)))
  const found = places.find((place) => {
    try {
      accessSync(place, constants.X_OK)
      return true
    } catch {
      return false
    }
  })
  if (found) return found
  throw new Error(
    'The browser journeys need Chromium. Install it (on Debian: apt-get install chromium fonts-noto-cjk) ' +
      'or name one in the setting CHROMIUM, such as CHROMIUM=/path/to/chrome npm test.',
  )
}
