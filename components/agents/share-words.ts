import { computed } from 'vue'
import { useMallConfig } from '@/core/store/mall-config'

const defaults = {
  share_name: '分销商',
  parent_name: '推荐人',
  level_name: '分销等级',
  can_be_presented: '可提现佣金',
  already_presented: '已提现佣金',
  order_money_un: '未结算佣金',
  pending_money: '待打款佣金',
  user_instructions: '用户须知',
  cash: '我要提现',
}
const menuNames = { money: '分销佣金', order: '分销订单', cash: '提现明细', team: '我的团队', qrcode: '推广二维码' }

export type ShareMenu = keyof typeof menuNames

/** The distribution programme in the mall's own words. */
export function useShareWords() {
  const mallConfig = useMallConfig()
  const custom = computed(() => mallConfig.share_setting_custom ?? {})
  return {
    custom,
    setting: computed(() => mallConfig.share_setting ?? {}),
    word(key: keyof typeof defaults): string {
      const { name, default: usual } = custom.value.words?.[key] ?? {}
      return name || usual || defaults[key]
    },
    menu(key: ShareMenu) {
      const { name, icon } = custom.value.menus?.[key] ?? {}
      return { name: name || menuNames[key], icon }
    },
  }
}

/** Which goods count for the task of buying some. */
export const goodsWord = (share_goods_status: unknown) => ({ 1: '任意商品', 3: '指定分类' })[Number(share_goods_status)] ?? '指定商品'
