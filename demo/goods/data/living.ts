import { goods, type Item } from './build'

/** Home and kitchen, beauty and care. */
export const living: Item[] = [
  goods({
    id: 301, cats: [31], name: '轻油不粘煎锅 燃气电磁炉通用', subtitle: '一颗蛋滑着走，洗锅只要擦一擦', price: 129, was: 199, unit: '口', sales: 5230,
    of: '🍳', look: { bg: 'stone' }, choices: { 尺寸: { '24厘米': 0, '28厘米': 30 }, 锅盖: { 不带盖: 0, 带玻璃盖: 29 } },
    params: { 材质: '铝合金，陶瓷涂层', 手柄: '防烫硅胶' }, more: { video_url: '/demo-media/goods.mp4', is_video_number: 1 },
    story: ['锅底加厚到四毫米，受热均匀，不容易糊。', '涂层里不含有害物质，中小火使用更长久。', '手柄有挂孔，收纳不占台面。'],
  }),
  goods({
    id: 302, cats: [31], name: '珐琅小茶壶 带滤网 800毫升', subtitle: '圆圆胖胖，泡茶煮水都行', price: 99, was: 138, unit: '把', sales: 1420,
    of: '🫖', look: { bg: 'rose' }, colours: { 莓果红: {}, 湖水蓝: { hue: 220, bg: 'sky' }, 松针绿: { hue: 150, bg: 'mint' } }, params: { 容量: '800 毫升', 材质: '珐琅铸铁' },
    story: ['壶嘴收得细，出水稳，不滴落。', '内置滤网可以取下，花茶叶茶都方便。'],
  }),
  goods({
    id: 303, cats: [32], name: '手编藤篮 野餐收纳两用', subtitle: '竹藤混编，承重十五斤', price: 76, unit: '只', sales: 1105,
    of: '🧺', beside: ['🍎', '🥖'], look: { bg: 'sand' }, choices: { 尺寸: { 小号: 0, 中号: 20, 大号: 44 } }, stock: (size) => (size === '中号' ? 6 : 0),
    params: { 材质: '天然藤条', 工艺: '手工编织' },
    story: ['每只编四个小时，纹路都不一样。', '放面包、毛线、遥控器，放哪儿都好看。'],
    shop: 2,
  }),
  goods({
    id: 304, cats: [32], name: '晨光双铃闹钟 静音走时', subtitle: '铃声够响，走针不吵', price: 69, was: 89, unit: '只', sales: 2388,
    of: '⏰', look: { bg: 'butter' }, params: { 电池: '一节五号', 夜灯: '按压亮五秒' },
    story: ['手机留在客厅，让它叫你起床。', '按一下顶上的铃就停，半梦半醒也找得到。'],
  }),
  goods({
    id: 305, cats: [33], name: '窗台小绿植 懒人盆栽', subtitle: '一周浇一次水，耐阴好养', price: 25, was: 35, unit: '盆', sales: 4416,
    of: '🪴', look: { bg: 'mint' }, params: { 高度: '约 20 厘米', 花盆: '含陶盆' },
    story: ['叶子会朝着光长，隔几天转一下盆就匀称。', '附养护卡，写清楚什么时候浇水、什么时候别管它。'],
    shop: 2,
  }),
  goods({
    id: 306, cats: [33], name: '大豆蜡香薰蜡烛 雨后木质香', subtitle: '燃烧四十小时，无黑烟', price: 68, unit: '支', sales: 2033,
    of: '🕯️', look: { bg: 'cream' }, choices: { 香型: { 雨后木质: 0, 白茶: 0, 无花果: 5, 海盐: 5 } }, params: { 净重: '180 克', 烛芯: '棉芯' },
    story: ['小批量手工浇注，每支都写着日期。', '第一次点燃满一小时，让表面全部融化，之后才烧得平整。'],
    shop: 2,
  }),
  goods({
    id: 307, cats: [32], name: '云感四件套 全棉磨毛', subtitle: '躺下去像被抱住', price: 299, was: 459, unit: '套', sales: 3671, member_rate: 92,
    of: '🛏️', look: { bg: 'sky' }, choices: { 尺寸: { '1.5米床': 0, '1.8米床': 40, '2.0米床': 70 } }, params: { 材质: '100% 棉', 支数: '60 支' },
    story: ['磨毛面起一层短绒，冬天钻被窝不冷。', '洗过以后更软，不掉色。'],
  }),
  goods({
    id: 308, cats: [32], name: '两人位布艺沙发 含脚踏与落地灯', subtitle: '按家里尺寸定做，价格面议', price: 2680, unit: '套', sales: 96,
    of: '🛋️', look: { bg: 'stone' }, more: { is_negotiable: 1 }, params: { 框架: '实木', 交付: '下定后 25 天' },
    story: ['告诉我们墙面多宽，想要什么布料，设计师会给出三个方案。', '送货上门，安装好再验收。'],
  }),
  goods({
    id: 309, cats: [32], name: '实木靠背餐椅', subtitle: '坐一下午也不累', price: 259, unit: '把', sales: 640,
    of: '🪑', look: { bg: 'sand' }, more: { is_finish_sell: true }, params: { 材质: '白蜡木', 承重: '120 公斤' },
    story: ['靠背的弧度贴着腰，圆角不磕碰。', '这一款已经停产，新款正在打样。'],
  }),
  goods({
    id: 401, cats: [41], name: '氨基酸温和洁面乳 敏感肌可用', subtitle: '洗完不紧绷，泡沫细', price: 59, was: 79, unit: '瓶', sales: 7210,
    of: '🧴', look: { bg: 'rose' }, choices: { 规格: { '120毫升': 0, '300毫升按压瓶': 50 } }, params: { 保质期: '三年', 适用: '各种肤质' },
    story: ['配方里只有十二种成分，没有香精。', '黄豆大小的量，加水揉开，三十秒冲净。'],
  }),
  goods({
    id: 402, cats: [43], name: '手工冷制皂 三块装', subtitle: '橄榄油和椰子油，放足六周', price: 45, unit: '盒', sales: 1388,
    of: '🧼', look: { bg: 'lilac' }, params: { 净重: '100 克×3', 工艺: '冷制' },
    story: ['六周的时间让皂体变硬、变温和。', '用完放在沥水盒里，能多用半个月。'],
    shop: 2,
  }),
  goods({
    id: 403, cats: [42], name: '丝绒哑光口红 显白不拔干', subtitle: '一抹成色，喝水不掉', price: 89, was: 129, unit: '支', sales: 6543,
    of: '💄', look: { bg: 'rose' }, colours: { 正红: { hue: 12 }, 豆沙: { vivid: 48, light: 98 }, 蜜桃: { hue: 40, light: 116, bg: 'peach' }, 梅子: { hue: 335, light: 78, bg: 'lilac' } },
    stock: (colour) => (colour === '豆沙' ? 0 : 45), params: { 净重: '3.5 克', 质地: '丝绒哑光' },
    story: ['膏体里有霍霍巴油，嘴唇干的日子也能涂。', '薄涂是好气色，厚涂是晚宴。'],
    more: { share: 12.5 },
  }),
  goods({
    id: 404, cats: [43], name: '软毛牙刷 家庭八支装', subtitle: '万根细毛，牙龈不出血', price: 29.9, was: 39.9, unit: '盒', sales: 8850,
    of: '🪥', look: { bg: 'sky' }, params: { 刷毛: '0.1 毫米', 数量: '8 支' }, more: { min_number: 2 },
    story: ['八支八色，一家人不会拿错。', '建议三个月换一次，一盒用大半年。'],
  }),
  goods({
    id: 405, cats: [42], name: '生日花束 当日鲜切 同城送达', subtitle: '郁金香、雏菊和小苍兰', price: 199, unit: '束', sales: 1876,
    of: '💐', beside: ['🎁'], look: { bg: 'lilac' }, params: { 花期: '5 至 7 天', 配送: '同城两小时' },
    story: ['花艺师早上去市场挑花，下午扎好送出。', '附一张手写卡片，下单时写下想说的话。'],
  }),
]
