import { $api } from '@/core/backend/api'
import { fetchData, $request } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'
import type { CashSetting } from '@/core/records/cash'
import type { Money } from '@/core/records/goods'

/** What the mall allows, and what there is to withdraw. */
export interface CashTerms {
  config: CashSetting
  templates?: string[]
  /** Missing where whoever opens the form knows it. */
  money?: Money
}

/** One kind of earnings: where its terms come from, where applications go, and the page that lists them. */
export interface CashKind {
  load: () => Promise<CashTerms>
  submit: typeof $api.share.cash
  list: typeof $api.share.cash_detail
  records: string
}

/** The terms of a dividend; what it has earned stands in the agent's own record. */
async function dividend(setting: Promise<CashSetting>, status: Promise<Record<string, { total_bonus?: Money } | null>>): Promise<CashTerms> {
  const [config, earned] = await Promise.all([setting, status])
  return { config, templates: config.template_message_withdraw, money: Object.values(earned)[0]?.total_bonus || '0.00' }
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
    submit: $api.share.cash,
    list: $api.share.cash_detail,
    records: '/pages/share/cash-detail/cash-detail',
  },
  bonus: {
    load: () => dividend(fetchData({ url: $api.bonus.setting }).then(({ list }) => list), fetchData({ url: $api.bonus.status })),
    submit: $api.bonus.cash,
    list: $api.bonus.cash_detail,
    records: '/plugins/bonus/cash-detail/cash-detail',
  },
  region: {
    load: () => dividend(fetchData({ url: $api.region.setting }), fetchData({ url: $api.region.status })),
    submit: $api.region.cash,
    list: $api.region.cash_detail,
    records: '/plugins/region/cash-detail/cash-detail',
  },
  stock: {
    load: () => dividend(fetchData({ url: $api.stock.setting }), fetchData({ url: $api.stock.status })),
    submit: $api.stock.cash,
    list: $api.stock.cash_detail,
    records: '/plugins/stock/cash-detail/cash-detail',
  },
} satisfies Record<string, CashKind>

export type CashKindName = keyof typeof cashKinds

