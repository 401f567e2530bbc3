import { $api } from '@/core/backend/api'
import { fetchData } from '@/core/backend/request'
import { readId } from '@/core/base/id'
import { readCategories } from '@/core/forms/goods-edit'
import type { CategoryNode } from '@/core/records/office-goods'
import { usePage } from '@/core/screens/page'

/** A tree's categories of all levels, each with all names that lead to it, as in "服饰 / 上衣". */
export const allNodes = (nodes: CategoryNode[], above = ''): (CategoryNode & { path: string })[] =>
  nodes.flatMap((node) => {
    const path = above + node.label
    return [{ ...node, path }, ...allNodes(node.children ?? [], `${path} / `)]
  })

/**
 * Whose categories a page works on: without `mch_id` the mall's. A merchant reads the mall's (`type` "mall") or sorts
 * the shop's goods by the shop's own.
 */
export function useCategories() {
  const { query } = usePage()
  const mch_id = readId(query.mch_id)
  const type = query.type ?? ''
  const isForeign = mch_id > 0 && type === 'mall'
  const { app_admin, mch } = $api
  const tree = mch_id ? (isForeign ? mch.cat : mch.mch_cat) : app_admin.cat
  return {
    mch_id,
    isForeign,
    loadTree: async ({ quiet = false } = {}) => readCategories((await fetchData({ url: tree, data: { mch_id }, quiet })).list),
    // A merchant reads one category of the mall by the same route as the whole tree.
    edit: mch_id ? (isForeign ? (mch.cat as unknown as typeof mch.mch_cat_edit) : mch.mch_cat_edit) : app_admin.cat_edit,
    destroy: mch_id ? mch.mch_cat_destroy : app_admin.cat_destroy,
    /** The query for other pages that work on the same categories. */
    query: mch_id ? { mch_id, type } : { mch_id },
  }
}
