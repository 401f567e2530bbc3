/** The names of the pictures that a mall can configure, by group. What is missing is drawn by the front-end, or left out. */
interface PictureNames {
  integral_mall: 'top_bg' | 'about' | 'exchange' | 'log' | 'success'
  fission: 'packet' | 'head'
  fxhb: 'bg' | 'fxhb_none' | 'share_modal_bg' | 'hongbao_bg'
  games: 'pond' | 'scratch'
  lottery: 'bg' | 'prompt'
  check_in: 'top_bg' | 'check_in' | 'over' | 'success' | 'getRed'
  mall:
    | 'announcement' | 'video_number' | 'close' | 'scratch_win' | 'lottery_box' | 'lottery_boxbg' | 'order_pay_success' | 'coupon_enable_bg'
    | 'order_pay_result_coupon' | 'lottery' | 'binding' | 'balance_recharge' | 'balance_recharge_search' | 'icon_balance' | 'icon_integral'
    | 'icon_member' | 'icon_lottery' | 'plugins_out' | 'book_out' | 'one_out' | 'rate_out'
  stock: 'banner' | 'foot' | 'get' | 'max' | 'success' | 'index' | 'bonus' | 'update' | 'stock' | 'cash' | 'detail'
  region: 'banner' | 'foot' | 'get' | 'index' | 'detail' | 'stock'
  app_admin: 'bg' | 'detail_bg' | 'order' | 'msg' | 'cash' | 'comment' | 'user' | 'no_order' | 'no_goods' | 'line' | 'no_message'
  clerk: 'un_qr' | 'clerk' | 'scan_code_pay' | 'order' | 'card' | 'detail'
  mch:
    | 'summary_kf_head' | 'summary_kf_close' | 'login_bg' | 'poster_card' | 'mch_account_header_bg' | 'home_bg' | 'detail_bg'
    | 'config' | 'goods' | 'order' | 'count' | 'account' | 'qrcode'
  community: 'bg' | 'apply' | 'log' | 'style1' | 'style2' | 'style3' | 'style4' | 'poster_bg'
  bonus: 'wait' | 'success' | 'progress'
  gift: 'card'
  vip_card: 'default_card' | 'card_bottom' | 'left' | 'right' | 'off' | 'shipping' | 'integral' | 'balance' | 'coupon' | 'card'
  order_submit: 'coupon_bg' | 'coupon_bg_disable'
  /** These may lie in the group "mall", too. */
  home:
    | 'icon_home_flash_sales' | 'icon_home_miaosha' | 'icon_home_pintuan' | 'icon_home_weekly' | 'icon_home_booking' | 'icon_home_advance'
    | 'icon_home_pick' | 'icon_home_wholesale'
  bargain: 'header' | 'top1' | 'activity_header' | 'find' | 'join_small' | 'join_big' | 'buy_small' | 'buy_now' | 'go_on'
  composition: 'banner'
  /** The buttons that put goods into the cart from a list, which has none without them. */
  goods: 'cart' | 'add'
  cats: 'expand' | 'ollapse'
  poster: 'pic_one' | 'pic_two' | 'pic_three' | 'pic_four' | 'pic_five'
  diy:
    | 'small_end' | 'middle_end' | 'big_end' | 'flash_sale' | 'flash_sale_end' | 'miaosha' | 'miaosha_end' | 'advance' | 'advance_end' | 'pintuan'
    | 'pintuan_end' | 'pick' | 'pick_end' | 'bargain' | 'bargain_end'
  sph: 'loading'
  user_center: 'arrow'
}

/** Some names follow from a record, such as those of an activity's `sign`. */
type Named<Names extends string> = { [Name in Names]?: string } & { [name: string]: string | undefined }
export type PictureGroups = { [Group in keyof PictureNames]?: Named<PictureNames[Group]> }
