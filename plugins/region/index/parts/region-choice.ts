import { AgentLevel, type Area, type RegionAgent, type RegionChoice } from '@/core/records/dividends'
import { regionLevels } from '../../parts/levels'

/** The level that an agent can ask for; some back ends only tell what it is called. */
export const nextLevel = ({ level_up }: RegionAgent) => regionLevels.find(({ id, name }) => id === level_up?.level || name === level_up?.level_desc)

export interface Chosen {
  level: Area
  province: Area
  city: Area
  /** The cities of a city agent, the districts of a district agent. */
  district: Area[]
}

export const emptyChoice = (): Chosen => ({
  level: { id: 0, name: '请选择代理级别' },
  province: { id: 0, name: '请选择省' },
  city: { id: 0, name: '请选择市' },
  district: [],
})

/** Takes over a choice, and drops what hung on another one: another province has other cities. */
export function changeChoice(chosen: Chosen, changes: Partial<Chosen>): Chosen {
  const { city, district } = emptyChoice()
  const isOther = (row: 'level' | 'province' | 'city') => (changes[row] ?? chosen[row]).id !== chosen[row].id
  return { ...chosen, ...((isOther('level') || isOther('province')) && { city, district }), ...(isOther('city') && { district }), ...changes }
}

/** What is still to be chosen for the level. */
export function missingChoice({ level, province, city, district }: Chosen): string | undefined {
  if (!level.id) return level.name
  if (!province.id) return province.name
  if (level.id === AgentLevel.districts && !city.id) return city.name
  if (level.id > AgentLevel.province && !district.length) return level.id === AgentLevel.cities ? '请选择市' : '请选择区/县'
  return undefined
}

export const regionRequest = ({ level, province, city, district }: Chosen): RegionChoice => ({
  level: level.id,
  province_id: province.id,
  city_id: city.id,
  area_ids: district.map(({ id }) => id),
})

/** "浙江省- 杭州市" and the districts, on a line of their own. */
export const areaText = ({ level, province, city }: Chosen) => province.name + (level.id === AgentLevel.districts ? `- ${city.name}` : '')
export const joinNames = (list: Area[]) => list.map(({ name }) => name).join('/')
