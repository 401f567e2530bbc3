import type { Component, CSSProperties, InjectionKey } from 'vue'
import { hasOwn } from '@/core/base/since-2021'
import type { DiyBlock } from '@/core/records/diy'
import { late } from '@/core/screens/arrival'

/** The id of the decoration page around a block. */
export const decorationPage: InjectionKey<() => number | undefined> = Symbol('decoration page')

/** A block with its place in the page's list. */
export interface PlacedBlock<Data = any> extends DiyBlock<Data> {
  index: number
}

/** One kind of block: what draws it, and what that takes out of the block's record. */
export interface BlockKind<Data = any> {
  component: Component
  /** Nothing means that the block draws nothing, not even its space. */
  props: (data: Data, block: PlacedBlock<Data>) => object | undefined
  /** Style of the box around it. */
  box?: (data: Data) => CSSProperties
  /** Fetches the code of a kind that is not part of the page's own. */
  prepare?: () => Promise<unknown>
}

/** The kinds that a page knows, by the block's `id`. Blocks of other kinds draw nothing. */
export type BlockKinds = Record<string, BlockKind>

/** What a component takes: its properties, and `onSomething` for its events. */
type PropsOf<C> = C extends new (...args: any) => { $props: infer Props } ? Props
  : C extends (props: infer Props, ...more: any) => any ? Props
  : object
/** A name that the component does not know would be lost without a word. */
type Known<Given, C> = string extends keyof Given ? Given : Given & { [Name in Exclude<keyof Given, keyof PropsOf<C>>]: never }
type ToProps<C, Data, Given> = (data: Data, block: PlacedBlock<Data>) => Known<Given, C> | undefined

/** Configured fields that a component does not know must not become attributes: "innerHTML" would run as a script. */
const closed = (component: Component): Component => ({ ...component, inheritAttrs: false })

/** A kind whose code comes with the page. */
export const readyBlock = <C extends Component, Given extends PropsOf<C>, Data = any>(
  component: C,
  props: ToProps<C, Data, Given>,
  box?: BlockKind['box'],
): BlockKind<Data> => ({
  component: closed(component),
  props,
  box,
})

/** A kind whose code is fetched when a page holds such a block. */
export function lateBlock<C extends Component, Given extends PropsOf<C>, Data = any>(
  load: () => Promise<{ default: C }>,
  props: ToProps<C, Data, Given>,
  box?: BlockKind['box'],
): BlockKind<Data> {
  let loaded: Component | undefined
  const loadClosed = async () => (loaded ??= closed((await load()).default))
  const kind: BlockKind<Data> = {
    component: late(async () => ({ default: await loadClosed() })),
    props,
    box,
    // Once it has arrived, blocks are drawn with the others, not a moment after them.
    prepare: () =>
      loadClosed().then(
        (component) => (kind.component = component),
        () => {},
      ),
  }
  return kind
}

/** How many blocks fill a phone's screen. */
export const AT_ONCE = 7

/** The blocks that a page can draw, with their places. */
export const drawableBlocks = (blocks: (DiyBlock | null)[] | null, kinds: BlockKinds) =>
  (blocks ?? []).flatMap((block, index) => (block && hasOwn(kinds, block.id) ? [{ block, index, kind: kinds[block.id]! }] : []))

/** Fetches the code of the blocks that are drawn first. What cannot be fetched is left to the blocks themselves. */
export const prepareBlocks = (blocks: (DiyBlock | null)[] | null, kinds: BlockKinds): Promise<unknown> =>
  Promise.all(drawableBlocks(blocks, kinds).slice(0, AT_ONCE).map(({ kind }) => kind.prepare?.()))
