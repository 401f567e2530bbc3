import { AgentLevel, type Area } from '@/core/records/dividends'

export const regionLevels: Area[] = [
  { id: AgentLevel.province, name: '省代理' }, { id: AgentLevel.cities, name: '市代理' }, { id: AgentLevel.districts, name: '区/县代理' },
]
export const levelName = (level: number) => regionLevels.find(({ id }) => id === level)?.name
