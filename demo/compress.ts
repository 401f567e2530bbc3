import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join, normalize } from 'node:path'
import { brotliCompressSync, gzipSync } from 'node:zlib'

const types: Record<string, string> = { js: 'text/javascript', css: 'text/css' }
const encodings = { br: brotliCompressSync, gzip: gzipSync }

/** Serves a build's code compressed and cacheable, as a web server in front of a real mall does. */
export function compressedAssets(folder: string) {
  const ready = new Map<string, Buffer>()
  return async (request: IncomingMessage, response: ServerResponse, next: () => void) => {
    const path = normalize(new URL(request.url ?? '/', 'http://host').pathname)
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
