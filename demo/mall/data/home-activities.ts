import type { DiyBlock, DiyHome, MallModule } from '@/core/records/diy'
import type { PluginSign } from '@/core/records/goods'
import { flashSaleStrip } from '../../activities/flash-sale'
import { seckillStrip } from '../../activities/miaosha'
import type { Session } from '../../frame'
import { activityGoods } from '../../goods/activities'
import { picture } from '../../pictures'
import { shopCard, shops } from '../../goods/shops'
import { topicCard } from '../topics'
import { stories, tags } from './topics'

const shopCards = (session: Session) => shops(session).map((shop) => shopCard(shop, session))

/** What the mall is selling in its activities, for the fixed layout. */
export function activityModules(session: Session): MallModule[] {
  const strip = (key: PluginSign, style: string, more = {}): MallModule => ({ key, style, list: activityGoods(key, session).slice(0, 6), ...more })
  return [
    { key: 'topic', topics: stories.slice(0, 6).map(({ id, title }) => ({ id, title })), topic_num: 2, label_url: '', topic_url: '', topic_url_2: '' },
    strip('miaosha', '1', seckillStrip(session)),
    strip('flash_sale', '2', flashSaleStrip(session)),
    strip('pintuan', '1'),
    strip('advance', '1'),
    strip('pick', '1'),
    strip('booking', '1'),
    strip('weekly_buy', '1'),
    strip('wholesale', '2'),
    { key: 'mch', mch: shopCards(session) },
  ]
}

/** A decoration page with what is on in the mall: activities, check-in, topics, and where the shop is. */
export function eventHome(session: Session): { type: 'diy'; home_pages: DiyHome } {
  const look = { cPaddingLr: 24, cPaddingTop: 24, isUnderLinePrice: true, backgroundColor: '#f7f7f7', mBgType: 'gradient' }
  const data: DiyBlock[] = [
    {
      id: 'check-in',
      data: {
        backgroundPicUrl: picture({ of: '📅', bg: 'butter', w: 1500, h: 400, title: '每日签到', subtitle: '攒积分换好礼' }),
        hotspot: { left: 0, top: 0, width: 750, height: 200, link: {} },
        showText: true, textColor: '#93650a', textPosition: 'center',
      },
    },
    { id: 'm-goods', data: { ...look, sign: 'miaosha', mTitle: '整点秒杀', mBgColor: '#ff4544', mBgGradientColor: '#ff8a5c', tempData: { ...seckillStrip(session), list: activityGoods('miaosha', session) } } },
    {
      id: 'm-goods',
      data: { ...look, cPaddingTop: 0, sign: 'pintuan', mTitle: '一起拼', afterTitle: '人齐就成团', mBgColor: '#3fa37c', mBgGradientColor: '#7cc8a0', tempData: { list: activityGoods('pintuan', session) } },
    },
    { id: 'm-goods', data: { ...look, sign: 'booking', mTitle: '在线预约', mBgColor: '#3d8bd9', mBgGradientColor: '#7cb8ee', tempData: { list: [] } } },
    {
      id: 'map',
      data: { latitude: '30.2489', longitude: '120.1480', address: '湖滨路 18 号 拾光小集', height: 360, marginTop: 0, paddingX: 24, paddingY: 24, backgroundColor: '#ffffff' },
    },
    {
      id: 'topic',
      data: {
        cat_show: true,
        cat_bg_color: '#ffffff',
        list: tags.map(({ id, name }) => ({ name, list: stories.filter(({ tag }) => tag === id).map((story) => topicCard(story, session)) })),
      },
    },
  ]
  return { type: 'diy', home_pages: { id: 6, title: '正在发生', link: '', navs: [{ template: { data } }] } }
}
