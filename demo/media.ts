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
