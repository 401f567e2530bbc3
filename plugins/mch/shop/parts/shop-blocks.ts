import AppSearchFor from '@/components/blocks/app-search-for.vue'
import { sharedBlocks } from '@/components/diy/blocks'
import { readyBlock, type BlockKinds } from '@/components/diy/kinds'
import type { ShopHeadBlock, ShopInfo } from '@/core/records/shop'
import MchDiyHome from './mch-diy-home.vue'

/** The blocks of a shop's home. The search stays within the shop. */
export const shopBlocks = (mchId: string, mchData: ShopInfo): BlockKinds => {
  const { banner, nav, notice, link, rubik, video, goods, empty, customer } = sharedBlocks
  return {
    banner, nav, notice, link, rubik, video, goods, empty, customer,
    'image-text': sharedBlocks['image-text'],
    search: readyBlock(AppSearchFor, (data) => ({ value: data, p: `?sign=mch&mch_id=${encodeURIComponent(mchId)}` })),
    'mch-home': readyBlock(MchDiyHome, (diyData: ShopHeadBlock) => ({ diyData, mchData, mchId })),
  }
}
