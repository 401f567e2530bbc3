import { expect, it } from 'vitest'
import { inColumns } from './columns'

const item = (id: number, name = '短名') => ({ id, name, cover_pic: '' })
const ids = (list: ReturnType<typeof item>[]) => inColumns(list).map((column) => column.map(({ id }) => id))

it('puts the next card where there is more room, and moves none that stands', () => {
  const list = [item(1, '一个要占去整整两行的很长的名字'), item(2), item(3), item(4), item(5)]
  expect(ids(list)).toEqual([[1, 4], [2, 3, 5]])
  expect(ids(list.slice(0, 3))).toEqual([[1], [2, 3]])
})
