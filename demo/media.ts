import type { ServerResponse } from 'node:http'

type Painter = (url: URL, response: ServerResponse) => boolean | Promise<boolean>

const painters: Painter[] = []

/**
 * Adds something that draws pictures under "/demo-…"; it says whether the address was its own.
 * The latest is asked first, so that an edited painter takes over from its earlier self.
 */
export const paint = (painter: Painter) => void painters.unshift(painter)

export async function servePicture(url: URL, response: ServerResponse): Promise<boolean> {
  for (const painter of painters) if (await painter(url, response)) return true
  return false
}
