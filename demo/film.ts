import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { paint } from './media'

const film = readFileSync(fileURLToPath(new URL('./media/goods.mp4', import.meta.url)))

// Phones play a film only when they can ask for it in parts.
paint((url, response) => {
  if (url.pathname !== '/demo-media/goods.mp4') return false
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(response.req.headers.range ?? '') ?? []
  const start = Number(from ?? 0)
  const end = Math.min(to ? Number(to) : Infinity, film.length - 1)
  response.setHeader('content-type', 'video/mp4')
  response.setHeader('accept-ranges', 'bytes')
  if (start > end) {
    response.statusCode = 416
    response.setHeader('content-range', `bytes */${film.length}`)
    response.end()
    return true
  }
  if (from) {
    response.statusCode = 206
    response.setHeader('content-range', `bytes ${start}-${end}/${film.length}`)
  }
  response.setHeader('content-length', end - start + 1)
  response.end(film.subarray(start, end + 1))
  return true
})
