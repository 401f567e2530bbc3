import { $api } from '@/core/backend/api'
import type { CategoryNode } from '@/core/records/office-goods'
import { usePage } from '@/core/screens/page'

/** A tree's categories of all levels, each with all names that lead to it, as in "服饰 / 上衣". */
export const allNodes = (nodes: CategoryNode[], above = ''): (CategoryNode & { path: string })[] =>
  nodes.flatMap((node) => {
    const path = above + node.label
    return [{ ...node, path }, ...allNodes(node.children ?? [], `${path} / `)]
  })

/**
 * Whose categories a page works on: with `mch_id` 0 the mall's; a merchant looks at the mall's (`type` "mall") or sorts
 * the shop's goods by own ones.
 */
export function useCategories() {
  const { query } = usePage()
  const mch_id = Number(query.mch_id) || 0
  const type = query.type ?? ''
  const isForeign = mch_id > 0 && type === 'mall'
  const { app_admin, mch } = $api
  return {
    mch_id,
    isForeign,
    tree: mch_id ? (isForeign ? mch.cat : mch.mch_cat) : app_admin.cat,
    // A merchant reads one of the mall's by the route of their tree.
    edit: mch_id ? (isForeign ? (mch.cat as unknown as typeof mch.mch_cat_edit) : mch.mch_cat_edit) : app_admin.cat_edit,
    destroy: mch_id ? mch.mch_cat_destroy : app_admin.cat_destroy,
    /** For the other pages that work on the same ones. */
    query: mch_id ? { mch_id, type } : { mch_id },
  }
}
