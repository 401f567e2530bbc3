import type { UserBlock } from '@/core/records/user-center'

/** The head that designs count with, and the one that the page really has, in rpx. */
const DESIGN_HEAD = 176
const HEAD = 128
const BUTTON = 56

const size = (value: unknown) => Number(value) || 0

/** Whether a switch that may arrive as text has a certain value. */
export const isSet = (value: unknown, wanted = 1) => Number(value) === wanted

export const hasAddressButton = ({ address }: UserBlock) => isSet(address?.status) && isSet(address?.mode)

/** Where the pieces of the user block lie, in rpx. Inside WeChat the page has no head. */
export function userLayout(block: UserBlock, head = HEAD) {
  const avatar = size(block.top_size)
  const top = size(block.top_margin)
  const button = hasAddressButton(block) ? size(block.address!.top_margin) + BUTTON : 0
  const isCard = isSet(block.top_style, 3)

  const rowHeight = isSet(block.top_style)
    ? avatar + 8
    : isCard
      ? Math.max(avatar + 40, 176, button)
      : Math.max(avatar + 110, 164)
  const groundHeight = size(isSet(block.bg_style) ? block.bg_height : block.img_height) - (DESIGN_HEAD - head)
  const rowExtent = rowHeight + (top > 0 ? top + head : 0) + (isCard ? 20 : 0)

  return {
    head,
    rowTop: top + head,
    rowHeight,
    groundHeight,
    height: Math.max(groundHeight, 200 + head, rowExtent, button && button + head),
  }
}
