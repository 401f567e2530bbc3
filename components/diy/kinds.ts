import type { Component, CSSProperties } from 'vue'
import type { DiyBlock } from '@/core/records/diy'
import { late as lateComponent } from '@/core/screens/arrival'

/** One kind of block: what draws it, and what that takes out of the block's record. */
export interface BlockKind<Data = any> {
  component: Component
  /** Nothing means that the block draws nothing, not even its space. */
  props: (data: Data, block: DiyBlock<Data>) => Record<string, unknown> | undefined
  /** Style of the box around it. */
  box?: (data: Data) => CSSProperties
  /** Fetches the code of a kind that is not part of the page's own. */
  prepare?: () => Promise<unknown>
}

/** The kinds that a page knows, by the block's `id`. Blocks of other kinds draw nothing. */
export type BlockKinds = Record<string, BlockKind>

/** Configured fields that a component does not know must not become attributes: "innerHTML" would run as a script. */
const closed = (component: Component): Component => ({ ...component, inheritAttrs: false })

/** A kind whose code comes with the page. */
export const ready = <Data>(
  component: Component,
  props: BlockKind<Data>['props'],
  box?: BlockKind<Data>['box'],
): BlockKind<Data> => ({ component: closed(component), props, box })

/** A kind whose code is fetched when a page holds such a block. */
export function late<Data>(
  load: () => Promise<{ default: Component }>,
  props: BlockKind<Data>['props'],
  box?: BlockKind<Data>['box'],
): BlockKind<Data> {
  // Always the same component: another one would begin anew, and what was typed into the block would be gone.
  let loaded: Component | undefined
  const loadClosed = async () => (loaded ??= closed((await load()).default))
  const kind: BlockKind<Data> = {
    component: lateComponent(async () => ({ default: await loadClosed() })),
    props,
    box,
    // Once it has arrived the block is drawn with the others, not a moment after them.
    async prepare() {
      kind.component = await loadClosed()
    },
  }
  return kind
}

/** More blocks than any phone shows at once. */
const FIRST_SCREEN = 8

/**
 * Fetches the code that the first screen needs, so that it can be drawn in one go. What cannot be fetched is
 * left to the blocks themselves.
 */
export async function prepareBlocks(blocks: DiyBlock[], kinds: BlockKinds): Promise<void> {
  const needed = new Set(blocks.slice(0, FIRST_SCREEN).map((block) => kinds[block.id]?.prepare))
  await Promise.allSettled([...needed].map((prepare) => prepare?.()))
}
