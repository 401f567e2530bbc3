import { goods, type Item } from './build'

const sizes = { S: 0, M: 0, L: 0, XL: 0 }
const shoes = { 36: 0, 37: 0, 38: 0, 39: 0, 40: 0 }

/** Clothing and shoes, bags and accessories. */
export const wear: Item[] = [
  goods({
    id: 501, cats: [51], name: '重磅纯棉圆领短袖 男女同款', subtitle: '260克面料，领口洗不垮', price: 79, sales: 9120,
    of: '👕', look: { bg: 'mint' }, colours: { 薄荷绿: {}, 海盐蓝: { hue: 110, bg: 'sky' }, 樱花粉: { hue: 220, bg: 'rose' }, 奶油白: { vivid: 8, light: 128, bg: 'stone' } },
    choices: { 尺码: sizes }, stock: (colour, size) => (colour === '樱花粉' && size === 'M') || (colour === '薄荷绿' && size === 'XL') ? 0 : 24,
    params: { 面料: '100% 棉', 克重: '260 克', 版型: '宽松' },
    story: ['布料厚实挺括，单穿不透。', '肩线略微落下，胖瘦都好穿。', '机洗冷水，反面晾晒，颜色更持久。'],
  }),
  goods({
    id: 502, cats: [52], name: '收腰连衣裙 法式方领', subtitle: '转圈的时候很好看', price: 189, was: 269, sales: 3344, member_rate: 90,
    of: '👗', look: { bg: 'sky' }, colours: { 矢车菊蓝: {}, 玫瑰红: { hue: 95, bg: 'rose' }, 森林绿: { hue: 250, bg: 'mint' } }, choices: { 尺码: sizes },
    stock: (colour, size) => (colour === '玫瑰红' && size === 'L' ? 3 : 0), params: { 面料: '醋酸混纺', 裙长: 'M 码 112 厘米' },
    story: ['腰线提高两厘米，个子小也撑得起。', '侧边隐形拉链，内衬顺滑不沾身。'],
  }),
  goods({
    id: 503, cats: [51], name: '轻羊毛短外套 通勤百搭', subtitle: '挺而不重，里面能塞下毛衣', price: 459, was: 699, sales: 1203,
    of: '🧥', look: { bg: 'sand' }, colours: { 燕麦: {}, 雾灰: { vivid: 10, bg: 'stone' }, 豆绿: { hue: 45, bg: 'sage' } }, choices: { 尺码: sizes }, params: { 面料: '羊毛 70%，聚酯纤维 30%', 洗涤: '干洗' },
    story: ['双面呢手工缝合，里外都平整。', '扣子用牛角纹树脂，随衣附备扣两颗。'],
  }),
  goods({
    id: 504, cats: [53], name: '云朵缓震跑鞋 透气网面', subtitle: '走一万步，脚也不累', price: 269, unit: '双', sales: 6688,
    of: '👟', look: { bg: 'lilac' }, colours: { 浅紫: {}, 暖沙: { hue: 120, bg: 'sand' }, 湖绿: { hue: 240, bg: 'mint' }, 石墨: { vivid: 0, light: 72, bg: 'stone' } }, choices: { 尺码: shoes }, stock: 18,
    params: { 鞋面: '飞织网布', 鞋底: '发泡中底，橡胶耐磨外底', 重量: '单只 230 克' }, more: { share: 26.9 },
    story: ['中底踩下去软，抬起来弹，长时间走路不酸。', '鞋跟有反光条，夜跑更安心。'],
  }),
  goods({
    id: 505, cats: [53], name: '防水高帮徒步靴', subtitle: '碎石路和雨天都不怕', price: 389, was: 529, unit: '双', sales: 1580,
    of: '🥾', look: { bg: 'butter' }, choices: { 尺码: { 39: 0, 40: 0, 41: 0, 42: 0, 43: 0 } }, params: { 鞋面: '头层牛皮', 防水: '内靴防水膜' },
    story: ['鞋口加厚一圈海绵，下山不磨脚踝。', '新鞋先在家穿两天，再带它上山。'],
  }),
  goods({
    id: 506, cats: [54], name: '条纹中筒棉袜 五双装', subtitle: '不勒腿，不掉跟', price: 35, was: 49, unit: '组', sales: 9999,
    of: '🧦', look: { bg: 'sky' }, params: { 成分: '精梳棉 78%', 尺码: '均码' },
    story: ['脚尖手工缝头，没有硌脚的线。', '五双颜色不同，洗完照样配得成对。'],
  }),
  goods({
    id: 507, cats: [54], name: '羊绒混纺围巾 加长款', subtitle: '绕两圈还有余', price: 158, unit: '条', sales: 2106,
    of: '🧣', look: { bg: 'rose' }, colours: { 石榴红: {}, 雾霾蓝: { hue: 240, vivid: 60, bg: 'sky' }, 苔藓绿: { hue: 70, bg: 'sage' } }, params: { 尺寸: '200×35 厘米', 成分: '羊绒 30%，羊毛 70%' },
    story: ['软到可以贴着脖子，不扎。', '送礼附盒子和手提袋。'],
  }),
  goods({
    id: 508, cats: [53], name: '自由搭配帆布鞋 十色十码五种鞋带', subtitle: '五百种搭配，总有一双是你的', price: 139, was: 189, unit: '双', sales: 4302,
    of: '👟', look: { bg: 'cream' },
    colours: {
      樱桃红: { hue: 60 }, 丁香紫: {}, 暖沙: { hue: 110 }, 柠檬黄: { hue: 150 }, 草地绿: { hue: 195 },
      湖水绿: { hue: 235 }, 晴空蓝: { hue: 285 }, 深海蓝: { hue: 310, light: 78 }, 云朵白: { vivid: 0, light: 118 }, 石墨黑: { vivid: 0, light: 55 },
    },
    choices: {
      尺码: { 35: 0, 36: 0, 37: 0, 38: 0, 39: 0, 40: 0, 41: 0, 42: 0, 43: 5, 44: 5 },
      鞋带: { 同色平带: 0, 白色平带: 0, 圆绳: 3, 反光带: 6, 弹力免系: 8 },
    },
    stock: (colour, size, lace) => (colour.length * 7 + Number(size) * 3 + lace.length * 5) % 11,
    params: { 鞋面: '12 安帆布', 鞋底: '硫化橡胶' },
    story: ['颜色、尺码和鞋带都由你定，下单后现配。', '帆布越穿越软，鞋头做了加固。'],
  }),
  goods({
    id: 601, cats: [61], name: '软皮手提包 大容量通勤款', subtitle: '放得下电脑，也配得上裙子', price: 329, was: 469, unit: '只', sales: 2890,
    of: '👜', look: { bg: 'sand' }, colours: { 焦糖棕: {}, 酒红: { hue: 330, vivid: 150, bg: 'rose' }, 橄榄绿: { hue: 70, bg: 'sage' } }, params: { 材质: '头层牛皮', 尺寸: '36×28×12 厘米' },
    story: ['包口有暗扣，地铁里也安心。', '内袋分好了钥匙、手机和口红的位置。'],
    more: { give_integral: '30', goods_marketing_award: { integral: { title: '购买可得', value: '30积分' }, coupon: [], card: [] } },
  }),
  goods({
    id: 602, cats: [62], name: '轻量双肩包 防泼水', subtitle: '空包只有五百克', price: 169, was: 239, unit: '只', sales: 5521,
    of: '🎒', look: { bg: 'rose' }, colours: { 草莓红: {}, 天空蓝: { hue: 250, bg: 'sky' }, 抹茶绿: { hue: 140, bg: 'mint' }, 葡萄紫: { hue: 310, bg: 'lilac' } }, params: { 容量: '20 升', 面料: '防泼水尼龙' },
    story: ['肩带加宽，背书一整天不勒肩。', '侧袋能放一升水壶，里层有电脑隔层。'],
  }),
  goods({
    id: 603, cats: [62], name: '静音万向轮行李箱', subtitle: '凌晨拖过走廊也不吵人', price: 299, unit: '只', sales: 4177,
    of: '🧳', look: { bg: 'sky' }, colours: { 湖蓝: {}, 珊瑚: { hue: 130, bg: 'peach' }, 薄荷: { hue: 280, bg: 'mint' } }, choices: { 尺寸: { '20寸登机': 0, '24寸': 60, '28寸': 130 } },
    params: { 材质: '聚碳酸酯', 锁: '海关密码锁' },
    story: ['箱体受压会回弹，磕碰不留坑。', '内里干湿分区，洗漱包不用另外套袋子。'],
  }),
  goods({
    id: 604, cats: [63], name: '一克拉星河钻戒 18K金', subtitle: '附鉴定证书，免费改圈', price: 16800, was: 19800, unit: '枚', sales: 38,
    of: '💍', look: { bg: 'stone' }, choices: { 圈口: { '11号': 0, '12号': 0, '13号': 0, '14号': 0 } }, stock: 2, params: { 主石: '1.01 克拉', 净度: 'VS1', 颜色: 'F' },
    story: ['六爪托起主石，光从四面进来。', '一年内免费改圈、清洗、抛光。'],
  }),
  goods({
    id: 605, cats: [63], name: '极简石英腕表 蓝色表带', subtitle: '薄到能藏进袖口', price: 599, was: 799, unit: '块', sales: 1319,
    of: '⌚', look: { bg: 'sky' }, colours: { 深海蓝: {}, 墨绿: { hue: 260, bg: 'sage' }, 酒红: { hue: 90, bg: 'rose' } }, params: { 表径: '38 毫米', 防水: '50 米' },
    story: ['表盘只留刻度和三根针，看时间更快。', '表带快拆，不用工具就能换。'],
    more: { buy_goods_auth: false },
  }),
  goods({
    id: 606, cats: [64], name: '防蓝光平光眼镜 轻至12克', subtitle: '看屏幕时眼睛少一点酸', price: 99, unit: '副', sales: 3092,
    of: '👓', look: { bg: 'stone' }, params: { 镜框: '记忆钛', 重量: '12 克' },
    story: ['镜腿掰弯了会自己回来。', '可以凭处方配度数，下单前联系客服。'],
  }),
  goods({
    id: 607, cats: [64], name: '晴雨两用折叠伞 十骨加固', subtitle: '大风里不翻面', price: 59, was: 89, unit: '把', sales: 6402,
    of: '🌂', look: { bg: 'lilac' }, params: { 伞面: '直径 105 厘米', 防晒: 'UPF50+' },
    story: ['十根伞骨，风大时稳稳撑住。', '一甩就干，收进包里不沾水。'],
  }),
  goods({
    id: 608, cats: [64], name: '宽檐草编遮阳帽', subtitle: '海边和菜市场都合适', price: 69, was: 99, unit: '顶', sales: 1711,
    of: '👒', look: { bg: 'butter' }, params: { 帽檐: '10 厘米', 帽围: '56 至 58 厘米，可调' },
    story: ['拉菲草手工编织，可以卷起来放进行李箱。', '蝴蝶结能取下，换成自己的丝巾。'],
    shop: 2,
  }),
]
