export const sortKeys = [
  { name: '最新商品', first: 1 },
  { name: '最新素材', first: 3 },
  { name: '销量', first: 5 },
]

/** Each key stands for two orders: `first`, and the number after it for the other way round. */
export const sortMark = (sort: number, first: number) => (sort === first ? 'plus' : sort === first + 1 ? 'less' : 'default')
export const nextSort = (sort: number, first: number) => (sort === first ? first + 1 : first)
