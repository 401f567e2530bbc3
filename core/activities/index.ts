import type { Activity } from './activity'
import * as all from './all'

export type ActivitySign = keyof typeof all

/** The activities with the signs that their goods and orders carry. */
export const activities = Object.entries(all) as [ActivitySign, Activity][]

/** Decoration blocks write hyphens where goods and orders have underscores. */
export const blockSign = (sign: ActivitySign) => sign.replace('_', '-')

/** The activity that a sign stands for, in either spelling; nothing for the plain mall. */
export function activityOf(sign: string | null | undefined): Activity | undefined {
  const name = String(sign).replace('-', '_')
  return Object.hasOwn(all, name) ? all[name as ActivitySign] : undefined
}
