/*
 * Reads the film into memory once, when loaded, and answers requests for its path through
 * `sendInParts`.
 */
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { paint, sendInParts } from './media'

const film = readFileSync(fileURLToPath(new URL('./media/goods.mp4', import.meta.url)))

paint((url, response) => {
  if (url.pathname !== '/demo-media/goods.mp4') return false
  sendInParts(response, 'video/mp4', film)
  return true
})
