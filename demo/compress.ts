import { readFile } from 'node:fs/promises'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { join, normalize } from 'node:path'
import { gzipSync } from 'node:zlib'

const types: Record<string, string> = { js: 'text/javascript', css: 'text/css' }

/** Serves a build's code compressed and cacheable, as a web server in front of a real mall does. */
export function compressedAssets(folder: string) {
  const ready = new Map<string, Buffer>()
  return async (request: IncomingMessage, response: ServerResponse, next: () => void) => {
    const path = normalize(new URL(request.url ?? '/', 'http://host').pathname)
    const type = /\/assets\/[\w.-]+\.(js|css)$/.exec(path)?.[1]
    if (!type || !request.headers['accept-encoding']?.includes('gzip')) return next()
    try {
      if (!ready.has(path)) ready.set(path, gzipSync(await readFile(join(folder, path.slice(path.indexOf('/assets/'))))))
    } catch {
      return next()
    }
    response.setHeader('content-type', types[type])
    response.setHeader('content-encoding', 'gzip')
    response.setHeader('cache-control', 'public, max-age=31536000, immutable')
    response.end(ready.get(path))
  }
}
