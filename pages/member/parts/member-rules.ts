import type { MemberGrade } from '@/core/records/member'

export const levelPicture = ({ bg_pic_url, pic_url }: MemberGrade) => bg_pic_url || pic_url

/** How far somebody's spending has come towards a level, in per cent. */
export function levelProgress(spent: number | string | undefined, next: Pick<MemberGrade, 'money'> | undefined): number {
  const needed = Number(next?.money)
  return needed > 0 ? Math.min(100, Math.max(0, (Number(spent ?? 0) / needed) * 100)) : 0
}

export type Way = 'purchase' | 'spending'

/** The ways to a level, in the order in which they are numbered. */
export const waysTo = ({ is_purchase, auto_update }: Pick<MemberGrade, 'is_purchase' | 'auto_update'>): Way[] => [
  ...(is_purchase ? (['purchase'] as const) : []),
  ...(auto_update ? (['spending'] as const) : []),
]

export const isForSale = ({ is_purchase, level }: Pick<MemberGrade, 'is_purchase' | 'level'>, own: number) =>
  is_purchase === 1 && Number(level) > own
