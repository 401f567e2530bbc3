/** One page of a list reply. */
export interface ListPage<T> {
  list: T[]
  pagination?: { page_count: number; page_size?: number; total_count?: number }
}
