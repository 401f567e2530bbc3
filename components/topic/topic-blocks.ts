import AppDiyList from '@/components/blocks/app-diy-list.vue'
import { boxAndGround } from '@/components/blocks/look'
import { sharedBlocks } from '@/components/diy/blocks'
import { readyBlock, type BlockKinds } from '@/components/diy/kinds'
import type { GoodsBlock } from '@/core/records/diy'

/** The blocks of which a topic's text consists. */
export const topicBlocks: BlockKinds = {
  rubik: sharedBlocks.rubik,
  video: sharedBlocks.video,
  'image-text': sharedBlocks['image-text'],
  'mch-goods': readyBlock(AppDiyList, (_: GoodsBlock, block) => ({ temp: block }), boxAndGround),
}
