import { goods } from '../../goods/data/build'

const atStore = { express: '', goods_marketing: { limit: '', shipping: '', pickup: '到店使用，请出示核销码' } }
const byDay = { type: 'form-goods', ...atStore } as const
const day = { form_mode_type: 'calendar', is_alone: 1, has_kuatian: 0, place_unit: '天', customization_status: 0 } as const

/** What is done at the mall's stores, and so has no place among its goods. */
export const bookableServices = [
  goods({
    id: 9201, cats: [23], name: '手冲咖啡体验课 两小时', subtitle: '店里二楼窗边，豆子和器具都准备好了', price: 128, was: 168, unit: '位', sales: 216,
    of: '☕', look: { bg: 'cream' }, choices: { 场次: { 上午十点: 0, 下午两点: 20 } }, stock: 6, params: { 时长: '两小时', 人数: '每场最多六位' },
    story: ['从磨豆开始，冲三款豆子，比一比水温和手法。', '课后带走一包自己最喜欢的豆子。'], more: { ...byDay, form_config: day },
  }),
  goods({
    id: 9202, cats: [42], name: '周末花艺课 扎一束带回家', subtitle: '当季鲜花，零基础也能扎好', price: 168, was: 198, unit: '位', sales: 143,
    of: '💐', look: { bg: 'lilac' }, stock: 6, params: { 时长: '一个半小时', 包含: '花材、包装纸' },
    story: ['老师带着选花、修枝、打螺旋。', '扎好的花束自己带走，花期大约一周。'], more: { ...byDay, form_config: day },
  }),
  goods({
    id: 9203, cats: [61], name: '皮具清洁保养 到店送修', subtitle: '包、鞋、皮带都可以，三天后取', price: 89, was: 119, unit: '件', sales: 402,
    of: '👜', look: { bg: 'sand' }, choices: { 项目: { 清洁上油: 0, 修色翻新: 110 } }, stock: 60, params: { 周期: '三个工作日' },
    story: ['先擦净，再上油，最后抛光，旧皮也会有新光泽。', '送来时店员会拍照登记，取的时候当面看。'], more: atStore,
  }),
  goods({
    id: 9204, cats: [33], name: '绿植寄养 一周', subtitle: '出门旅行，花交给我们浇', price: 30, was: 40, unit: '盆', sales: 88,
    of: '🪴', look: { bg: 'mint' }, stock: 0, params: { 包含: '浇水、转盆、擦叶' }, story: ['店里朝南的窗台留给你的植物。', '每两天发一张照片。'], more: atStore,
  }),
]
