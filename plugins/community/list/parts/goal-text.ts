import { goalUnit, missingText } from '@/components/community/texts'
import type { CommunityActivity } from '@/core/records/community'

/** How far an activity is from its goal, such as "还差3人成团，已参团7人". */
export function goalText(activity: Pick<CommunityActivity, 'condition' | 'num' | 'condition_count'>): string {
  const missing = missingText(activity)
  const joined = activity.condition === 1 ? '参团' : '团'
  return `${missing ? `${missing}成团` : '已成团'}，已${joined}${activity.condition_count || 0}${goalUnit(activity)}`
}
