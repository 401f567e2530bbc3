import { accessSync, constants, createReadStream, createWriteStream, existsSync, writeFileSync } from 'node:fs'
import { delimiter, join, resolve } from 'node:path'
import { pipeline } from 'node:stream/promises'
import { createBrotliDecompress } from 'node:zlib'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']

function isProgram(place: string) {
  try {
    accessSync(place, constants.X_OK)
    return true
  } catch {
    return false
  }
}

/** Where the first of some programs is on the machine. */
export const findProgram = (...names: string[]) =>
  (process.env.PATH ?? '').split(delimiter).flatMap((folder) => names.map((name) => join(folder, name))).find(isProgram)

/** The Chromium of the setting CHROMIUM, or one that is on the machine. */
export function findChromium(): string {
  const { CHROMIUM } = process.env
  const found = CHROMIUM ? isProgram(CHROMIUM) && CHROMIUM : findProgram(...names)
  if (found) return found
  throw new Error(
    'The browser journeys need Chromium. Install it (on Debian: apt-get install chromium fonts-noto-cjk) '
    + 'or name one in the setting CHROMIUM, such as CHROMIUM=/path/to/chrome npm test.',
  )
}

/** Chromium 92, the oldest that the mall holds; `npm run old-browser` has fetched it. */
export async function unpackOldChromium(): Promise<string> {
  const folder = resolve('.cache/old-browser')
  const [start, program] = [join(folder, 'start'), join(folder, 'chromium')]
  if (existsSync(start)) return start
  const packed = join(folder, 'node_modules/@sparticuz/chromium/bin/chromium.br')
  await pipeline(createReadStream(packed), createBrotliDecompress(), createWriteStream(program, { mode: 0o755 }))
  // Its package brings no graphics for this system, and it would stop while it looks for them.
  writeFileSync(start, '#!/bin/sh\nexec "${0%/*}/chromium" --disable-gpu "$@"\n', { mode: 0o755 })
  return start
}
