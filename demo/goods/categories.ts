import { $api } from '@/core/backend/api'
import type { CatDisplay } from '@/core/records/category'
import { desk } from '../desk'
import { keep, serve } from '../frame'
import { categories, picks } from './data/categories'

const display = keep((): CatDisplay => ({ cat_style: '9', is_search: 1 }))

serve($api.cat.list, (_, session) => ({ list: [picks, ...categories], cat_style: display(session) }))

const styles = [
  '一级分类，大图', '侧栏，二级大图', '一级分类，图标', '侧栏，二级图标', '顶栏，二级分类和商品', '侧栏，三级大图',
  '侧栏，三级图标', '顶栏，商品两列', '侧栏，商品', '侧栏，二级分类和商品', '侧栏，按三级分类分组的商品',
]

desk(
  '分类页',
  (session) => {
    const { cat_style, is_search } = display(session)
    const buttons = styles.map((name, index) => {
      const style = String(index + 1)
      return `<p><button name="style" value="${style}">${style}</button> ${name}${style === cat_style ? ' ✓' : ''}`
    })
    return `${buttons.join('')}<p><button name="search" value="${is_search ? 0 : 1}">${is_search ? '隐藏' : '显示'}搜索框</button>`
  },
  ({ style, search }, session) => {
    if (style) display(session).cat_style = style
    else display(session).is_search = Number(search)
    return '分类页已更换，请刷新手机上的页面'
  },
)
