import { jumpFromButton } from '@/core/links/jump'
import type { CatItem } from '@/core/records/category'

/** Follows the advert above a category's own ones. */
export const openAdvert = ({ advert_url: url, advert_open_type: open_type, advert_params: params }: CatItem) =>
  jumpFromButton({ url, open_type, params })
