import type { OfficeLine } from '@/core/records/office'

/** What was bought, as a line of an order shows it: the variant before the item, and as it was then before as it is listed. */
export function lineGoods({ goods_info = {}, goods, attr_list, num }: Omit<OfficeLine, 'id'>) {
  const { goods_attr, pic_url, name } = goods_info
  const listed = goods?.goodsWarehouse
  return {
    picture: goods_attr?.pic_url || goods_attr?.cover_pic || pic_url || listed?.cover_pic,
    name: goods_attr?.name || name || listed?.name,
    attrs: attr_list?.length ? attr_list : (goods_info.attr_list ?? []),
    num: num ?? goods_info.num,
  }
}
