import type { Area } from '@/core/records/dividends'

export const regionLevels: Area[] = [{ id: 1, name: '省代理' }, { id: 2, name: '市代理' }, { id: 3, name: '区/县代理' }]
export const levelName = (level: number) => regionLevels.find(({ id }) => id === level)?.name
