/*
 * Serves and saves two settings forms, the mall's for its owner and a shop's for its merchant.
 * Both saves take the same path: parse what was sent, compare through checkSeen with settings
 * built afresh, check the hours and the required texts, and only then assign into the session's
 * records. Since the writes come last, a refused form leaves the stored settings as they were.
 */
import { $api } from '@/core/backend/api'
import { currentHours, daysText, faultInHours, periodsText, readHours } from '@/core/forms/business-hours'
import { OpeningHours, type BusinessHours } from '@/core/records/business-hours'
import type { MallSettings, ShopSettings } from '@/core/records/office-people'
import { regionText } from '../account/addresses'
import { refuse, serve, type Session } from '../frame'
import { trades } from '../goods/data/shops'
import { mallConfig } from '../config/mall'
import { isNameTaken } from '../mall/shop-applications'
import { findShop, mallHours } from '../goods/shops'
import { checkPictures } from '../upload'
import { checkSeen } from '../seen'
import { merchants, serveOwner, shopOf } from '../staff/office'

const isText = (value: unknown) => typeof value === 'string'
/** Everybody who looks at the shop reads these, so a form that was made by hand must have the same shape. */
const areHours = ({ week_list, time_list, auto_open_time }: BusinessHours) =>
  [week_list, time_list].every(Array.isArray) && time_list.every((period) => Array.isArray(period?.value) && period.value.every(isText)) && isText(auto_open_time ?? '')

/** The known fields alone, if they make sense. */
function hoursIn({ is_open, open_type, week_list, time_list, is_auto_open, auto_open_time }: BusinessHours): BusinessHours {
  // Naming the fields one by one drops any other key of the form, so nothing unknown ends up in
  // the stored hours.
  const hours = readHours({ is_open, open_type, week_list, time_list, is_auto_open, auto_open_time })
  // The shape is tested first because the data comes straight from JSON and faultInHours is handed
  // typed hours. A time_list holding a period without a value array ends in the general message.
  const fault = areHours(hours) ? faultInHours(hours) : '营业时间有误'
  return fault ? refuse(fault) : hours
}

/**
 * The save calls this too, so checkSeen compares against the same shape that the owner was sent.
 */
function settings(session: Session): MallSettings {
  const { name, setting } = mallConfig(session).mall
  return { ...currentHours(mallHours(session)), name, contact_tel: setting.contact_tel ?? '' }
}
serveOwner($api.app_admin.setting, (_, session) => settings(session))

/** What was sent, of which anything may be missing. */
const sentIn = <Settings>(form: string) => Object(JSON.parse(form)) as Settings

const CHANGED = '设置刚刚有变动，请核对'

serveOwner($api.app_admin.setting_save, ({ form, seen }, session) => {
  // A form of "null" becomes an empty object here, so reading its fields gives undefined instead
  // of throwing.
  const sent = sentIn<MallSettings>(form)
  checkSeen(seen, settings(session), () => CHANGED, sent)
  const hours = hoursIn(sent)
  const name = sent.name?.trim() || refuse('请填写商城名称')
  const contact_tel = sent.contact_tel?.trim() || refuse('请填写客服电话')
  Object.assign(mallHours(session), hours)
  const { mall } = mallConfig(session)
  // Object.assign replaces setting as a whole, so the old one is spread in first. Without that,
  // its entries besides contact_tel would be lost.
  Object.assign(mall, { name, setting: { ...mall.setting, contact_tel } })
})

/**
 * Expects an account for the shop: with none, reading or setting username on the result throws.
 */
const accountOf = (mch_id: number, session: Session) => merchants(session).accounts.find((one) => one.mch_id === mch_id)!

/**
 * Flattens the shop, its inner record and the merchant's account into one form, which config_save
 * splits up again. The shop keeps pic_url as a list while the form has a single text, so the first
 * entry is taken, or '' when the list is empty.
 */
function shopSettings(mch_id: number, session: Session): ShopSettings {
  const { inner, mobile, wechat = '', name, trade, service_mobile, cover_url, pic_url } = findShop(mch_id, session)
  return {
    ...currentHours(inner.hours), ...inner.region, realname: inner.realname, address: inner.street, username: accountOf(mch_id, session).username,
    mobile, wechat, name, mch_common_cat_id: trade, service_mobile, cover_url, pic_url: pic_url[0]?.pic_url ?? '',
  }
}
serve($api.mch.config, (_, session) => ({ form: shopSettings(shopOf(session), session), category_list: trades }))

serve($api.mch.config_save, ({ form, seen }, session) => {
  const mch_id = shopOf(session)
  const sent = sentIn<ShopSettings>(form)
  const now = shopSettings(mch_id, session)
  checkSeen(seen, now, () => CHANGED, sent)
  checkPictures([sent.cover_url, sent.pic_url], session, [now.cover_url, now.pic_url])
  const hours = hoursIn(sent)
  const needed = ['realname', 'mobile', 'username', 'name', 'address', 'service_mobile'] as const
  // A missing field counts as blank here, so the trims further down cannot meet undefined.
  if (needed.some((name) => !sent[name]?.trim())) refuse('请把必填的资料填写完整')
  const { province_id, city_id, district_id } = sent
  const region = { province_id, city_id, district_id }
  regionText(region)
  const trade = trades.find(({ id }) => id === sent.mch_common_cat_id) ?? refuse('请选择所售类目')
  const username = sent.username.trim()
  if (isNameTaken(username, session, { mch_id })) refuse('这个账号已经有人使用')

  accountOf(mch_id, session).username = username
  const shop = findShop(mch_id, session)
  const { name, mobile, wechat, service_mobile, cover_url, pic_url } = sent
  // The hours are stored twice, as data in inner.hours and as this text in time, so both must be
  // written in the same save. Only the type own spells out days and periods.
  const time = hours.open_type === OpeningHours.own ? `${daysText(hours.week_list)} ${periodsText(hours.time_list)}` : '全天营业'
  Object.assign(shop, { name: name.trim(), mobile, wechat, service_mobile, cover_url, trade: trade.id, pic_url: pic_url ? [{ pic_url }] : [], time })
  Object.assign(shop.inner, { hours, region, realname: sent.realname.trim(), street: sent.address.trim() })
})
