import { expect, test } from 'vitest'
import { regionLevels } from '../../parts/levels'
import { areaText, changeChoice, emptyChoice, missingChoice, regionRequest } from './region-choice'

const [province, city, district] = regionLevels
const zhejiang = { id: 33, name: '浙江省' }
const hangzhou = { id: 3301, name: '杭州市' }

test('each level asks for its own areas, and another province forgets the cities', () => {
  let chosen = changeChoice(emptyChoice(), { level: province })
  expect(missingChoice(chosen)).toBe('请选择省')
  chosen = changeChoice(chosen, { province: zhejiang })
  expect(missingChoice(chosen)).toBeUndefined()
  chosen = changeChoice(changeChoice(changeChoice(chosen, { level: district }), { city: hangzhou }), { district: [{ id: 1, name: '西湖区' }] })
  expect([missingChoice(chosen), areaText(chosen)]).toEqual([undefined, '浙江省- 杭州市'])
  // Whoever looks at a choice again and confirms it keeps what follows from it.
  chosen = changeChoice(changeChoice(chosen, { province: zhejiang }), { city: hangzhou })
  expect(regionRequest(chosen)).toEqual({ level: 3, province_id: 33, city_id: 3301, area_ids: [1] })
  chosen = changeChoice(chosen, { province: { id: 31, name: '上海市' } })
  expect(missingChoice(chosen)).toBe('请选择市')
  expect(missingChoice(changeChoice(chosen, { level: city }))).toBe('请选择市')
})
