/**
 * Fields that screens compare and count with on the way from the shelf to the paid order. They are numbers in every
 * record; some back ends write them as text, and "0" would then count as set.
 */
export const numberFields = new Set(
  (
    'buy_goods_auth is_negotiable is_sales is_level level_show sell_time end_prepayment_time time_status goods_num goods_stock '
    + 'min_number rise_num rest_number is_vip_card_user is_alone has_kuatian customization_status attr_group_id attr_id goods_id '
    + 'mch_id is_open page_count cart_nums is_admin is_show_pay_code is_pay_password send_type use_integral user_coupon_id pay_id '
    + 'payment_order_union_id is_pay is_cancelled is_send is_confirm is_sale is_waiting new_status cancel_status auto_cancel '
    + 'auto_confirm auto_sales is_show_send_type is_show_apply_refund'
  ).split(' '),
)

/** No leading zeros, and no more digits than a number gives back. */
const wholeNumber = /^-?(0|[1-9]\d{0,14})$/

/** Turns these fields into numbers, wherever they stand in a reply. */
export function withNumbers<Reply>(reply: Reply): Reply {
  if (Array.isArray(reply)) reply.forEach(withNumbers)
  else if (reply && typeof reply === 'object') {
    const record = reply as Record<string, unknown>
    for (const name in record) {
      const value = record[name]
      if (typeof value === 'object') withNumbers(value)
      else if (typeof value === 'string' && numberFields.has(name) && wholeNumber.test(value)) record[name] = Number(value)
    }
  }
  return reply
}
