import type { Activity } from './activity'

/** Goods that are sent to friends. */
export const gift: Activity = { name: '社交送礼', index: '/plugins/gift/list/list', block: {} }
