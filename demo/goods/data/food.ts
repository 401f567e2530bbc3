import { goods, type Item } from './build'

/** Fruit and fresh food, snacks and drinks. */
export const food: Item[] = [
  goods({
    id: 101, cats: [11], name: '山谷脐橙 皮薄多汁 现摘现发', subtitle: '树上熟透才下枝，切开满屋橙香', price: 39.9, was: 59, unit: '箱', sales: 8236,
    of: '🍊', look: { bg: 'peach' }, stock: 320, params: { 净重: '约 5 斤', 单果: '70 至 80 毫米', 储存: '阴凉通风处 15 天' },
    story: ['果园在海拔六百米的山谷里，昼夜温差大，甜味攒得足。', '每天清晨采摘，挑出有磕碰的，当天装箱。', '收到后先放两天，果酸退去，味道更圆润。'],
  }),
  goods({
    id: 102, shop: 1, cats: [11], name: '奶油草莓 大果 产地次日达', subtitle: '果肉细，籽小，奶香味明显', price: 45, unit: '盒', sales: 3120,
    of: '🍓', look: { bg: 'rose' }, choices: { 规格: { 一盒15颗: 0, 两盒30颗: 40, 四盒礼盒装: 118 } }, stock: (size) => (size === '四盒礼盒装' ? 9 : 64),
    params: { 净重: '每盒约 500 克', 储存: '冷藏 2 天内食用' },
    story: ['凌晨采摘，一颗一个软托，路上不挤不碰。', '洗净即食，配酸奶或淋一点炼乳都好吃。'],
  }),
  goods({
    id: 103, cats: [11], name: '高山蓝莓 脆甜大果', subtitle: '一口爆汁，带着天然果霜', price: 29.9, was: 42, unit: '盒', sales: 2675,
    of: '🫐', look: { bg: 'lilac' }, choices: { 规格: { '125克×4盒': 0, '125克×8盒': 26 } }, stock: 0, params: { 果径: '15 毫米以上', 储存: '冷藏 7 天' },
    story: ['表面的白霜是果实自己的保护层，越完整越新鲜。', '本批已经售完，下一批预计下周成熟。'],
  }),
  goods({
    id: 104, shop: 1, cats: [11], name: '玫瑰香葡萄 无籽脆甜', subtitle: '皮薄可以直接吃，冰镇后更脆', price: 58, was: 79, unit: '串', sales: 986,
    of: '🍇', look: { bg: 'sage' }, more: { min_number: 2 }, params: { 净重: '每串约 600 克', 储存: '冷藏 5 天' },
    story: ['每根枝条只留一串，养分集中，颗颗饱满。', '两串起发，配冰袋和泡沫箱，到手还是凉的。'],
  }),
  goods({
    id: 105, shop: 1, cats: [11], name: '麒麟小西瓜 一人一个刚刚好', subtitle: '沙瓤多汁，勺子挖着吃', price: 26.8, unit: '个', sales: 5410,
    of: '🍉', beside: ['🍋'], look: { bg: 'mint' }, params: { 单果: '3 至 4 斤', 甜度: '中心 12 度以上' },
    story: ['一个刚好一个人吃完，不用为剩下的半个发愁。', '轻拍声音清脆，切开红瓤黑籽。'],
  }),
  goods({
    id: 106, cats: [12], name: '今日菜篮 五样时令蔬菜组合', subtitle: '西兰花、胡萝卜、番茄、甜椒、黄瓜', price: 32, unit: '份', sales: 1892,
    of: '🥦', beside: ['🥕', '🍅'], look: { bg: 'sage' }, params: { 净重: '约 5 斤', 产地: '本地合作农场' },
    story: ['每天看地里什么长得好，就装什么，省去挑菜的时间。', '附一张当天的家常菜谱，两荤两素半小时上桌。'],
  }),
  goods({
    id: 107, shop: 1, cats: [12], name: '沙地蜜薯 软糯流糖', subtitle: '小个头，烤四十分钟就流糖', price: 19.9, was: 29.9, unit: '箱', sales: 7754,
    of: '🍠', look: { bg: 'butter' }, choices: { 规格: { '3斤尝鲜': 0, '5斤家庭装': 10, '9斤整箱': 24 } }, params: { 储存: '干燥避光，不要冷藏' },
    story: ['沙地里长大的红薯，形状匀称，几乎没有筋。', '空气炸锅 200 度烤 40 分钟，中途翻一次面。'],
  }),
  goods({
    id: 108, cats: [13], name: '林下散养土鸡蛋 30枚', subtitle: '蛋黄橙红，蒸蛋特别嫩', price: 36.8, unit: '箱', sales: 4301,
    of: '🥚', look: { bg: 'sand' }, params: { 数量: '30 枚', 保质期: '30 天' }, more: { limit_buy: { status: 1, rest_number: 2, text: '该商品每人限购2件', msg: '每人限购2件' }, goods_marketing: { limit: '每位顾客限购 2 箱，让更多家庭尝到', shipping: '单笔满 59 元包邮，偏远地区除外', pickup: '' } },
    story: ['母鸡白天在林子里找虫子，傍晚自己回窝。', '珍珠棉蛋托包装，破损按枚赔付。'],
  }),
  goods({
    id: 109, cats: [13], name: '鲜活大对虾 净重四斤', subtitle: '壳薄肉弹，白灼就很鲜', price: 128, was: 168, unit: '盒', sales: 1266,
    of: '🦐', look: { bg: 'sky' }, params: { 规格: '每斤 12 至 15 只', 储存: '零下 18 度 12 个月' },
    story: ['起网后一小时内速冻，锁住海水里的鲜味。', '冷水化开，水开下锅，变红卷曲就可以捞出。'],
    more: { goods_marketing: { limit: '', shipping: '本商品包邮', pickup: '同城配送满 100 元起送' } },
  }),
  goods({
    id: 201, cats: [21], name: '海盐黄油曲奇 铁盒装', subtitle: '入口即化，咸甜刚刚好', price: 48, unit: '盒', sales: 6120,
    of: '🍪', look: { bg: 'butter' }, choices: { 口味: { 海盐黄油: 0, 浓郁可可: 0, 抹茶: 4 }, 规格: { 单盒320克: 0, 双盒装: 40 } },
    params: { 保质期: '180 天', 配料: '小麦粉、黄油、白砂糖、鸡蛋、海盐' },
    story: ['黄油先打发再入粉，烤出来一层层酥开。', '铁盒可以留着装针线和零钱。'],
  }),
  goods({
    id: 202, cats: [21], name: '手作纸杯蛋糕 下午茶六只装', subtitle: '当天现烤，少糖配方', price: 58, unit: '盒', sales: 1544,
    of: '🧁', beside: ['☕'], look: { bg: 'rose' }, sale_in: 2 * 86400, params: { 保质期: '冷藏 3 天' },
    story: ['新口味正在准备，开售当天限量一百盒。', '奶油用淡奶油和酸奶调成，吃完不腻。'],
  }),
  goods({
    id: 203, cats: [22], name: '每日坚果 一周七小袋', subtitle: '六种坚果和果干，按天分好', price: 59.9, was: 89, unit: '盒', sales: 9827, member_rate: 90,
    of: '🥜', beside: ['🌰'], look: { bg: 'sand' }, choices: { 规格: { 一周装: 0, 一个月装: 130 } }, params: { 净重: '每袋 25 克', 保质期: '240 天' },
    story: ['轻烘焙，不加盐，早餐撒在酸奶里正合适。', '每袋都充氮密封，打开还是脆的。'],
  }),
  goods({
    id: 204, cats: [22], name: '可可原豆黑巧克力 72%', subtitle: '微苦回甘，带一点果酸', price: 36, unit: '盒', sales: 2210,
    of: '🍫', look: { bg: 'sand' }, choices: { 可可含量: { '58%': 0, '72%': 0, '85%': 3 } }, params: { 净重: '100 克', 储存: '阴凉干燥，低于 25 度' },
    story: ['从可可豆开始烘、碾、磨，只加蔗糖。', '掰下一小块，让它在舌头上慢慢化开。'],
  }),
  goods({
    id: 205, cats: [23], name: '明前绿茶 高山小叶种 礼盒', subtitle: '清明前采摘，汤色嫩绿', price: 168, was: 238, unit: '盒', sales: 875, member_rate: 88,
    of: '🍵', look: { bg: 'sage' }, choices: { 规格: { '100克罐装': 0, '200克礼盒': 150 } }, params: { 等级: '特级', 保质期: '冷藏 18 个月' },
    story: ['一芽一叶，全部手工采摘，当天炒制。', '八十度的水，玻璃杯里泡两分钟，看叶子慢慢立起来。'],
  }),
  goods({
    id: 206, cats: [23], name: '挂耳咖啡 中深烘焙 综合风味', subtitle: '撕开、挂上、注水，三分钟', price: 0, was: 9.9, unit: '份', sales: 3308,
    of: '☕', look: { bg: 'cream' }, stock: 500, params: { 净重: '10 克×3 包' }, more: { limit_buy: { status: 1, rest_number: 1, text: '试喝装每人限领1份', msg: '每人限领1份' } },
    story: ['送三包给第一次见面的你，喝完再决定要不要回购。', '坚果和焦糖味，加奶也站得住。'],
  }),
  goods({
    id: 207, shop: 1, cats: [22], name: '百花土蜂蜜 一年只取一次', subtitle: '自然成熟，冬天会结晶', price: 88, unit: '瓶', sales: 1972,
    of: '🍯', look: { bg: 'butter' }, params: { 净重: '500 克', 保质期: '24 个月' },
    story: ['蜂箱放在没有农田的山坳里，秋末才开箱。', '四十度以下的温水冲，香气最完整。'],
  }),
]
