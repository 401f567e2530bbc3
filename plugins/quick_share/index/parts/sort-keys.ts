export const sortKeys = [
  { name: '最新商品', first: 1 },
  { name: '最新素材', first: 3 },
  { name: '销量', first: 5 },
]

/** A key stands for its first order, and turned round for the one after it. */
export const sortMark = (sort: number, first: number) => (sort === first ? 'plus' : sort === first + 1 ? 'less' : 'default')
export const nextSort = (sort: number, first: number) => (sort === first ? first + 1 : first)
