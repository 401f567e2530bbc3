import { $api } from '@/core/backend/api'
import type { Article } from '@/core/records/article'
import { example, pageOf, refuse, serve } from '../frame'
import { picture } from '../pictures'

const articles: Article[] = [
  {
    id: 1,
    title: '怎样挑一个好橙子',
    content: `<p>好橙子不靠颜色，靠手感。</p>
<p><img src="${picture({ of: ['🍊'], bg: 'peach', w: 702, h: 420 })}"></p>
<h3>掂一掂</h3><p>同样大小，越沉的汁水越多。</p>
<h3>摸一摸</h3><p>皮细、有弹性的，果肉紧实；皮厚而松的，放得久了。</p>
<h3>闻一闻</h3><p>凑近蒂部，有清香的是刚摘不久的。</p>
<blockquote>放在阴凉处能存两周，不必进冰箱。</blockquote>`,
  },
  { id: 2, title: '配送说明：什么时候发货，几天能到', content: '<p>每天下午四点前付款的订单当天发出，市内次日到，省外两到四天。</p><p>生鲜商品用冰袋和保温箱，请尽快签收。</p>' },
  { id: 3, title: '七天无理由退货怎样申请', content: '<p>在“我的订单”里选中订单，点“申请售后”，写下原因并提交。我们一天内回复。</p><p>生鲜、贴身衣物和定制商品除外；有质量问题的都可以退。</p>' },
]

serve($api.article.list, ({ page }) => pageOf(articles.map(({ id, title }) => ({ id, title })), page, 20))
serve($api.article.detail, ({ id }) => articles.find((one) => one.id === Number(id)) ?? refuse('文章不存在或已删除'))

example('/pages/article/article-detail/article-detail', { id: 1 })
example('/pages/rules/index', { url: $api.registered.register_data, key: 'agreement', title: '用户注册协议' })
