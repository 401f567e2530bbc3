import { wasTold } from '@/core/use/action'

interface Line {
  id: number
  num: number
}

/**
 * Changes numbers of lines that the back end keeps. The new number shows at once; taps that come meanwhile travel as
 * one. A refusal brings the old number back and has the lines read anew, which may be sold out or deleted by now.
 * `counted` hears by how much a number has changed.
 */
export function useLineNumbers(
  save: (line: Line) => Promise<unknown>,
  reload: () => unknown,
  counted: (difference: number) => void = () => {},
) {
  /** Numbers that the back end has not agreed to yet, with the last one that it knows. */
  const unsaved = new Map<number, number>()
  let saved: Promise<unknown> = Promise.resolve()
  let changes = 0
  let isOutdated = false

  function show(line: Line, num: number) {
    changes++
    counted(num - line.num)
    line.num = num
  }

  async function send(line: Line) {
    try {
      while (unsaved.get(line.id) !== line.num) {
        const wanted = line.num
        await save({ id: line.id, num: wanted })
        unsaved.set(line.id, wanted)
      }
    } catch (reason) {
      show(line, unsaved.get(line.id)!)
      if (!wasTold(reason)) throw reason
      isOutdated ||= typeof reason === 'string'
    } finally {
      unsaved.delete(line.id)
      if (isOutdated && !unsaved.size) {
        isOutdated = false
        void reload()
      }
    }
  }

  async function change(line: Line, num: number) {
    const isSaving = unsaved.has(line.id)
    if (!isSaving) unsaved.set(line.id, line.num)
    show(line, num)
    if (isSaving) return
    const sent = send(line)
    saved = Promise.allSettled([saved, sent])
    await sent
  }

  /** Waits until the back end has agreed to all numbers, or refused them. */
  async function settled() {
    while (unsaved.size) await saved
  }

  /** Reads the lines. An answer that a change has overtaken would bring an old number back, so they are read once more. */
  async function read<T>(load: () => Promise<T>): Promise<T> {
    if (unsaved.size) await settled()
    const before = changes
    const answer = await load()
    return changes === before ? answer : read(load)
  }

  return { change, read, settled }
}
