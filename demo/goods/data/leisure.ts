import { picture } from '../../pictures'
import { goods, photo, type Item } from './build'

/** A description as a careful shop writes it: chapters, photos, a table, questions. */
const cameraStory = [
  ['一眼看懂', '拿起来像一本小书，放进外套口袋正好。转盘、快门、取景器都在手指原本的位置。'],
  ['光线不好也不慌', '大尺寸感光元件在傍晚和室内仍然干净。机身防抖抵消手抖，散步时也能拍清楚。'],
  ['对焦跟得上孩子和猫', '半按快门锁定眼睛，跑起来也不丢。连拍每秒十二张，总有一张笑得刚好。'],
  ['颜色直出就好看', '十种胶片色调直接拍，不必打开电脑。每种色调都能微调颗粒和对比。'],
  ['一块电池一整天', '一次充电拍五百张，旅途中用充电宝也能补电。'],
  ['从相机到手机', '靠近手机，照片自动过去；原图留在卡里，分享用小图，不占地方。'],
  ['盒子里有什么', '相机、标准镜头、电池、充电线、肩带、镜头盖、快速上手卡。'],
]
const longDetail = [
  photo(picture({ of: '📷', bg: 'stone', w: 1500, h: 700, title: '把今天留下来', subtitle: '轻便微单相机' })),
  ...cameraStory.map(([title, text], index) =>
    `<h3>${index + 1}. ${title}</h3><p>${text}</p>`
    + photo(picture({ of: '📷', bg: (['stone', 'sky', 'cream', 'sage', 'rose', 'lilac', 'sand'] as const)[index], view: (['single', 'close', 'pair', 'group'] as const)[index % 4] }))),
  '<h3>详细参数</h3><table style="width:100%" border="1"><tbody>',
  ...Object.entries({ 有效像素: '2600 万', 感光度: '100 至 51200', 快门: '30 秒至 1/8000 秒', 屏幕: '3 英寸翻转触摸屏', 视频: '4K 每秒 60 帧', 存储: '双卡槽', 重量: '约 390 克（含电池）', 接口: 'Type-C、麦克风、耳机' })
    .map(([name, value]) => `<tr><td style="padding:8px">${name}</td><td style="padding:8px">${value}</td></tr>`),
  '</tbody></table><h3>常见问题</h3>',
  '<p><b>新手能用吗？</b><br>可以。转到自动挡，按下快门就好；熟悉以后再慢慢试别的挡位。</p>',
  '<p><b>可以换镜头吗？</b><br>可以，卡口支持同系列全部镜头。</p>',
  '<p><b>保修多久？</b><br>整机两年，电池一年，支持上门取件。</p>',
].join('')

/** Digital goods, books, toys, sports, and what is delivered as a code or booked for a day. */
export const leisure: Item[] = [
  goods({
    id: 701, cats: [71], name: '头戴式降噪耳机 续航四十小时', subtitle: '戴上，世界就安静了', price: 399, was: 599, unit: '副', sales: 7033,
    of: '🎧', look: { bg: 'stone' }, params: { 连接: '蓝牙 5.3', 续航: '40 小时', 重量: '250 克' },
    story: ['地铁的轰鸣变成远处的风声，人声还听得清。', '充电十分钟，再听四个小时。'],
  }),
  goods({
    id: 702, cats: [72], name: '轻薄笔记本电脑 14英寸', subtitle: '一公斤出头，续航一整天', price: 12999, unit: '台', sales: 412,
    of: '💻', look: { bg: 'sky' }, choices: { 内存: { '16GB': 0, '32GB': 1500 }, 硬盘: { '512GB': 0, '1TB': 800 } }, stock: 12, params: { 屏幕: '14 英寸 2.8K', 重量: '1.1 公斤' },
    story: ['合上像一本杂志，打开就能继续昨天的工作。', '键盘行程舒服，写长文章不累手。'],
  }),
  goods({
    id: 703, cats: [73], name: '轻便微单相机 旅行套装', subtitle: '把今天留下来', price: 4899, was: 5699, unit: '台', sales: 733,
    of: '📷', look: { bg: 'stone' }, choices: { 套装: { 标准镜头: 0, 双镜头: 1600 } }, stock: 15, params: { 像素: '2600 万', 重量: '390 克' }, story: [''], more: { detail: longDetail },
  }),
  goods({
    id: 704, cats: [72], name: '静音无线键盘鼠标套装', subtitle: '深夜赶稿不吵人', price: 139, was: 189, unit: '套', sales: 5290,
    of: '⌨️', beside: ['🖱️'], look: { bg: 'cream' }, params: { 连接: '2.4G 与蓝牙', 电池: '一节五号用半年' },
    story: ['按键声音降到图书馆级别。', '一键切换三台设备，电脑平板手机都能打字。'],
  }),
  goods({
    id: 705, cats: [71], name: '无线游戏手柄 线性扳机', subtitle: '手汗多也不滑', price: 199, unit: '个', sales: 3911,
    of: '🎮', look: { bg: 'lilac' }, colours: { 夜紫: {}, 樱桃红: { hue: 90, bg: 'rose' }, 森林绿: { hue: 230, bg: 'mint' } }, params: { 续航: '25 小时', 兼容: '电脑、手机、电视' },
    story: ['摇杆用磁感应，久用不漂移。', '背后两颗按键可以自己定义。'],
  }),
  goods({
    id: 706, cats: [71], name: '电影通兑券 全国影院可用', subtitle: '付款后立即发码，到店取票', price: 38, was: 60, unit: '张', sales: 9460,
    of: '🎟️', beside: ['🍿'], look: { bg: 'rose' }, stock: 999, params: { 有效期: '90 天', 适用: '2D、3D 场次' },
    story: ['付款成功后，兑换码在订单详情里。', '选座时输入兑换码抵扣，特殊场次补差价。'],
    more: { type: 'ecard', express: '自动发货，无需物流', goods_marketing: { limit: '', shipping: '', pickup: '' } },
  }),
  goods({
    id: 707, cats: [71], name: '复古收音机蓝牙音箱', subtitle: '能听新闻，也能听歌单', price: 239, was: 319, unit: '台', sales: 1208,
    of: '📻', look: { bg: 'sand' }, params: { 续航: '12 小时', 波段: '调频、中波' },
    story: ['旋钮有阻尼，慢慢拧到喜欢的台。', '木箱体让人声更暖。'],
  }),
  goods({
    id: 801, cats: [81], name: '四季绘本 全四册 3至6岁', subtitle: '春天找虫子，冬天数脚印', price: 98, unit: '套', sales: 4405,
    of: '📚', look: { bg: 'mint' }, params: { 开本: '大 16 开', 装帧: '精装圆角' },
    story: ['每一页藏着一只小狐狸，孩子会反复翻。', '圆角裁切，环保油墨，可以放心啃。'],
  }),
  goods({
    id: 802, cats: [82], name: '抱抱小熊毛绒玩具', subtitle: '会被带去上学的那一只', price: 79, was: 109, unit: '只', sales: 8120,
    of: '🧸', beside: ['🎈'], look: { bg: 'peach' }, choices: { 高度: { '30厘米': 0, '45厘米': 40, '80厘米': 160 } }, params: { 填充: '聚酯纤维', 清洗: '可机洗' },
    story: ['眼睛用线绣，不会脱落。', '洗衣机轻柔模式洗过，晒干又是新的。'],
  }),
  goods({
    id: 803, cats: [82], name: '一千片风景拼图', subtitle: '一个雨天的周末', price: 55, was: 75, unit: '盒', sales: 2299,
    of: '🧩', look: { bg: 'sage' }, params: { 成品: '70×50 厘米', 材质: '加厚灰板' },
    story: ['每片咬合紧，拼好可以整张提起来。', '少一片也不怕，拍照告诉我们，免费补寄。'],
  }),
  goods({
    id: 804, cats: [83], name: '五号训练足球 耐磨手缝', subtitle: '水泥地也踢不坏', price: 89, unit: '个', sales: 3120,
    of: '⚽', look: { bg: 'mint' }, params: { 尺寸: '5 号', 内胆: '丁基橡胶' },
    story: ['三十二片手工缝合，飞行稳定。', '附气针和网兜。'],
  }),
  goods({
    id: 805, cats: [83], name: '入门双翘滑板 枫木七层', subtitle: '第一块板，站得稳', price: 219, was: 289, unit: '块', sales: 960,
    of: '🛹', look: { bg: 'lilac' }, params: { 板长: '80 厘米', 承重: '100 公斤' },
    story: ['轮子偏软，过小石子不会突然停住。', '附工具，桥的松紧可以自己调。'],
  }),
  goods({
    id: 806, cats: [81], name: '固体水彩颜料 二十四色', subtitle: '带上它，去公园坐一下午', price: 66, was: 88, unit: '盒', sales: 2764,
    of: '🎨', beside: ['🖌️'], look: { bg: 'cream' }, params: { 数量: '24 色', 附件: '水笔一支' },
    story: ['蘸水即化，颜色透亮不起粉。', '盒盖就是调色盘。'],
  }),
  goods({
    id: 807, cats: [83], name: '湖畔帐篷营地 一晚两人', subtitle: '帐篷、睡袋、早餐都准备好了', price: 268, unit: '晚', sales: 531,
    of: '⛺', look: { bg: 'sage' }, choices: { 营位: { 草地: 0, 湖边: 80 } }, stock: 6, params: { 入住: '15:00 以后', 退房: '次日 12:00 以前' },
    story: ['傍晚生火，晚上看星星，早上被鸟叫醒。', '选好入住和离开的日子，到营地报手机号就行。'],
    more: {
      type: 'form-goods', express: '', goods_marketing: { limit: '', shipping: '', pickup: '' },
      form_config: { form_mode_type: 'calendar', is_alone: 0, has_kuatian: 1, place_unit: '晚', customization_status: 1 },
    },
  }),
  goods({
    id: 808, cats: [82], name: '名字定制积木火车', subtitle: '每节车厢一个字母，最多十节', price: 88, unit: '列', sales: 1437,
    of: '🚂', look: { bg: 'sky' }, choices: { 颜色: { 彩色: 0, 原木: 10 } }, params: { 材质: '榉木', 制作: '三天' },
    story: ['下一步填写孩子的名字，我们来拼。', '磁铁连接，边角打磨三遍。'],
    more: {
      type: 'form-goods',
      form_config: { form_mode_type: '', is_alone: 1, has_kuatian: 0, place_unit: '', customization_status: 1 },
    },
  }),
]
