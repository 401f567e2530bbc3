import { expect, test } from 'vitest'
import { levels } from '../../parts/levels'
import { areaText, choose, missing, nothing, requestOf } from './region-choice'

const [province, city, district] = levels
const zhejiang = { id: 33, name: '浙江省' }
const hangzhou = { id: 3301, name: '杭州市' }

test('each level asks for its own areas, and another province forgets the cities', () => {
  let chosen = choose(nothing(), { level: province })
  expect(missing(chosen)).toBe('请选择省')
  chosen = choose(chosen, { province: zhejiang })
  expect(missing(chosen)).toBeUndefined()
  chosen = choose(choose(choose(chosen, { level: district }), { city: hangzhou }), { district: [{ id: 1, name: '西湖区' }] })
  expect([missing(chosen), areaText(chosen)]).toEqual([undefined, '浙江省- 杭州市'])
  // Whoever looks at a choice again and confirms it keeps what follows from it.
  chosen = choose(choose(chosen, { province: zhejiang }), { city: hangzhou })
  expect(requestOf(chosen)).toEqual({ level: 3, province_id: 33, city_id: 3301, area_ids: [1] })
  chosen = choose(chosen, { province: { id: 31, name: '上海市' } })
  expect(missing(chosen)).toBe('请选择市')
  expect(missing(choose(chosen, { level: city }))).toBe('请选择市')
})
