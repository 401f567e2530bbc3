import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join, posix } from 'node:path'
import { brotliCompressSync, constants, gzipSync } from 'node:zlib'

const types: Record<string, string> = { js: 'text/javascript', css: 'text/css' }

/**
 * Serves a build's code compressed and cacheable, as a web server in front of a real mall does. The smallest files take
 * a while, which the demo back end cannot answer in; quality 5 is thirty times as quick.
 */
export function compressedAssets(folder: string, quality = constants.BROTLI_MAX_QUALITY) {
  const encodings = {
    br: (code: Buffer) => brotliCompressSync(code, { params: { [constants.BROTLI_PARAM_QUALITY]: quality } }),
    gzip: (code: Buffer) => gzipSync(code),
  }
  const ready = new Map<string, Buffer>()
  return async (request: IncomingMessage, response: ServerResponse, next: () => void) => {
    const path = posix.normalize((request.url ?? '/').split('?')[0])
    const type = /\/assets\/[\w.-]+\.(js|css)$/.exec(path)?.[1]
    const accepted = request.headers['accept-encoding'] ?? ''
    const encoding = (['br', 'gzip'] as const).find((name) => accepted.includes(name))
    if (!type || !encoding) return next()
    const key = `${encoding} ${path}`
    try {
      if (!ready.has(key)) ready.set(key, encodings[encoding](await readFile(join(folder, path.slice(path.indexOf('/assets/'))))))
    } catch {
      return next()
    }
    response.setHeader('content-type', types[type])
    response.setHeader('content-encoding', encoding)
    response.setHeader('cache-control', 'public, max-age=31536000, immutable')
    response.end(ready.get(key))
  }
}
