import type { ServerResponse } from 'node:http'
import type { Session } from './frame'

type Painter = (
  url: URL,
  response: ServerResponse,
  session: Session,
  /** What a posted form holds; undefined when nothing was posted. */
  form?: Record<string, string>,
) => boolean | Promise<boolean>

const painters: Painter[] = []

/**
 * Adds something that draws pictures or plain pages under "/demo-…"; it says whether the address was its own.
 * The latest is asked first, so that an edited painter takes over from its earlier self.
 */
export const paint = (painter: Painter) => void painters.unshift(painter)

export async function servePicture(...asked: Parameters<Painter>): Promise<boolean> {
  for (const painter of painters) if (await painter(...asked)) return true
  return false
}

/** Sends a film or a sound. Phones play these only when they can ask for them in parts. */
export function sendInParts(response: ServerResponse, type: string, bytes: Uint8Array) {
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(response.req.headers.range ?? '') ?? []
  const start = Number(from ?? 0)
  const end = Math.min(to ? Number(to) : Infinity, bytes.length - 1)
  response.setHeader('content-type', type)
  response.setHeader('accept-ranges', 'bytes')
  if (start > end) {
    response.statusCode = 416
    response.setHeader('content-range', `bytes */${bytes.length}`)
    return response.end()
  }
  if (from) {
    response.statusCode = 206
    response.setHeader('content-range', `bytes ${start}-${end}/${bytes.length}`)
  }
  response.setHeader('content-length', end - start + 1)
  return response.end(bytes.subarray(start, end + 1))
}
