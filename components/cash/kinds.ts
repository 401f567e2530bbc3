import { $api, type Route } from '@/core/backend/api'
import { fetchData, $request } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import type { CashRequest, CashSetting } from '@/core/records/cash'
import type { Money } from '@/core/records/goods'
import type { ShopAccount, ShopCashRequest, ShopCashSetting } from '@/core/records/shop-money'

/** What the mall allows, and what there is to withdraw. */
export interface CashTerms {
  config: CashSetting
  templates?: string[]
  /** Left out where the page that opens the form hands the amount over. */
  money?: Money
}

/** One kind of earnings: where its terms come from, where applications go, and the page that lists them. */
export interface CashKind {
  load: () => Promise<CashTerms>
  /** Reads the amount, for kinds whose terms leave it out. The form also opens without an answer. */
  money?: () => Promise<Money | undefined>
  submit: Route<CashRequest | ShopCashRequest, unknown, 'post'>
  /** Turns an application into the form that the kind's route takes, where that differs. */
  encode?: (request: CashRequest) => ShopCashRequest
  records: string
}
interface ListedKind extends CashKind {
  list: typeof $api.share.cash_detail
}

/** The terms of a dividend; what it has earned stands in the agent's own record. */
async function dividend(setting: Promise<CashSetting>, agent: Promise<{ total_bonus?: Money } | undefined>): Promise<CashTerms> {
  const [config, earned] = await Promise.all([setting, agent])
  return { config, templates: config.template_message_withdraw, money: earned?.total_bonus || '0.00' }
}

async function captainTerms(): Promise<CashTerms> {
  const [config, { middleman }] = await Promise.all([fetchData({ url: $api.community.setting }), fetchData({ url: $api.community.own })])
  return { config, templates: config.template_message_withdraw, money: middleman?.money || '0.00' }
}

/** This one route answers with its record in the place of the message. */
async function shareTerms(): Promise<CashTerms> {
  const { code, msg } = await $request({ url: $api.share.setting })
  if (code === 0) {
    const { config, template_message } = msg as unknown as { config: CashSetting; template_message?: string[] }
    return { config, templates: template_message }
  }
  $tips.showToast(msg)
  throw msg
}

export const cashKinds = {
  share: {
    load: shareTerms,
    money: async () => (await $request({ url: $api.share.money, quiet: true })).data.list.money,
    submit: $api.share.cash,
    list: $api.share.cash_detail,
    records: '/pages/share/cash-detail/cash-detail',
  },
  bonus: {
    load: () =>
      dividend(fetchData({ url: $api.bonus.setting }).then(({ list }) => list), fetchData({ url: $api.bonus.status }).then(({ captain }) => captain)),
    submit: $api.bonus.cash,
    list: $api.bonus.cash_detail,
    records: '/plugins/bonus/cash-detail/cash-detail',
  },
  region: {
    load: () => dividend(fetchData({ url: $api.region.setting }), fetchData({ url: $api.region.status }).then(({ region }) => region)),
    submit: $api.region.cash,
    list: $api.region.cash_detail,
    records: '/plugins/region/cash-detail/cash-detail',
  },
  stock: {
    load: () => dividend(fetchData({ url: $api.stock.setting }), fetchData({ url: $api.stock.status }).then(({ stock }) => stock)),
    submit: $api.stock.cash,
    list: $api.stock.cash_detail,
    records: '/plugins/stock/cash-detail/cash-detail',
  },
  community: {
    load: captainTerms,
    submit: $api.community.cash,
    list: $api.community.cash_detail,
    records: '/plugins/community/cash-detail/cash-detail',
  },
} satisfies Record<string, ListedKind>

export type CashKindName = keyof typeof cashKinds

const accountOf = ({ account, nickname, bank_name, qrcode }: ShopAccount) => ({ mobile: account, name: nickname, bank_name, qrcode })

/** The earnings of a merchant's shop; the page that opens the form hands the amount over. */
export const merchantCash = (mch_id: string): CashKind => ({
  async load() {
    const { setting, template_message_list } = await fetchData({ url: $api.mch.setting, data: { mch_id } })
    const { cash_type, last_cash_list, ...rest }: Partial<ShopCashSetting> = setting ?? {}
    const last = Object.entries(last_cash_list ?? {}).map(([key, one]) => [key, one && { ...one, extra: accountOf(one.type_data ?? {}) }])
    return { config: { ...rest, pay_type: cash_type, last_cash_list: Object.fromEntries(last) }, templates: template_message_list }
  },
  money: async () => (await $request({ url: $api.mch.account, quiet: true })).data.account_money,
  submit: $api.mch.cash_submit,
  encode: ({ price, type, use_qrcode, name = '', mobile = '', bank_name = '', qrcode = '' }) => ({
    mch_id,
    money: price,
    type: type === 'wechat' ? 'wx' : type,
    type_data: { cash_money: price, account: mobile, nickname: name, bank_name, qrcode },
    use_qrcode,
  }),
  records: `/plugins/mch/mch/cash-log/cash-log?mch_id=${encodeURIComponent(mch_id)}`,
})
