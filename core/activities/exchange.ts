import type { Activity } from './activity'

/** Gift cards, whose codes are exchanged for goods. */
export const exchange: Activity = { name: '礼品卡', search: 'exchange', block: {} }
