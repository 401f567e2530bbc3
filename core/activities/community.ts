import type { Activity } from './activity'

/** Community buying: neighbours order together and pick up at their captain's. */
export const community: Activity = { name: '社区团购', index: '/plugins/community/list/list' }
