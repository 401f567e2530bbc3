import { expect, test } from 'vitest'
import { provinces } from '@/demo/account/regions'
import surnames from '../json/name.json'
import pasted from './pasted.txt?raw'
import { liesElsewhere, recognise } from './recognise'

test.each([
  ['林小满 13800000001 广东省深圳市南山区科技园南区8栋', '林小满', '13800000001', '广东省深圳市南山区', '科技园南区8栋'],
  ['安徽省合肥市蜀山区黄山路1号，欧阳娜娜，138-0000-0001', '欧阳娜娜', '13800000001', '安徽省合肥市蜀山区', '黄山路1号'],
  ['收货人：阿依夏木\n手机号码：+86 138 0000 0001\n所在地区：北京市 市辖区 朝阳区\n详细地址：建国路 88 号', '阿依夏木', '13800000001', '北京市北京市朝阳区', '建国路 88 号'],
  ['江苏昆山市花桥镇绿地大道2号 王芳 021-55556666', '王芳', '02155556666', '江苏省苏州市昆山市', '花桥镇绿地大道2号'],
  ['收货人：张三\n收货人电话：86-13800000001\n收货人地址：浙江省杭州市西湖区文三路478号，310000', '张三', '13800000001', '浙江省杭州市西湖区', '文三路478号'],
  ['所在地区 浙江省杭州市西湖区 详细地址 浙江省杭州市西湖区文三路478号（张三收）\u202d138 0000 0001\u202c', '张三', '13800000001', '浙江省杭州市西湖区', '文三路478号'],
  ['江苏省 苏州市 吴中区 金鸡湖 88号 李四 13800000001', '李四', '13800000001', '江苏省苏州市吴中区', '金鸡湖 88号'],
  ['广州天河北路233号 王五', '王五', undefined, undefined, '广州天河北路233号'],
  ['云南大理州大理市古城人民路3号', undefined, undefined, '云南省大理白族自治州大理市', '古城人民路3号'],
  ['新疆乌鲁木齐市天山区解放北路1号 阿依夏木·买买提 13800000001', '阿依夏木·买买提', '13800000001', '新疆维吾尔自治区乌鲁木齐市天山区', '解放北路1号'],
  ['豆豆妈[1234] 17812345678-1234 上海市徐汇区淮海中路1号[1234]', '豆豆妈', '17812345678', '上海市上海市徐汇区', '淮海中路1号 转1234'],
  ['张三 13800000001-1201室 上海市徐汇区淮海中路1号', '张三', '13800000001', '上海市上海市徐汇区', '-1201室 淮海中路1号'],
  // A company tells where it comes from, not where it is.
  ['武汉东湖高新区光谷大道77号 昆山市宏达电子有限公司武汉分公司 王强 13800000001', '王强', '13800000001', undefined, '武汉东湖高新区光谷大道77号 昆山市宏达电子有限公司武汉分公司'],
  ['滕州市北辛办事处学院路5号 王强 13800000001', '王强', '13800000001', '山东省枣庄市滕州市', '北辛办事处学院路5号'],
  ['昆山市花桥镇绿地大道2号 王强 13800000001', '王强', '13800000001', '江苏省苏州市昆山市', '花桥镇绿地大道2号'],
  // Many towns are called 长安镇, and nothing in 北京 lies in 寿光市.
  ['沈建 13800000001 长安镇修川路5号', '沈建', '13800000001', undefined, '长安镇修川路5号'],
  ['北京 寿光市蔬菜直销 陆一 13800000001', '陆一', '13800000001', undefined, '北京 寿光市蔬菜直销'],
  ['寄件人：张军 13900000009 广东省深圳市龙华区民治大道 收件人：李建国 13800000001 上海市徐汇区漕溪北路88号', '李建国', '13800000001', '上海市上海市徐汇区', '漕溪北路88号'],
  ['寄件人：小王水果\n收件地址：上海市徐汇区漕溪北路88号\n收件人：李建国\n收件电话：13800000001', '李建国', '13800000001', '上海市上海市徐汇区', '漕溪北路88号'],
  ['寄件手机号：13900000009 收件手机号：13800000001 收件人：李建国 上海市徐汇区漕溪北路88号', '李建国', '13800000001', '上海市上海市徐汇区', '漕溪北路88号'],
  ['收件人：李建国\n发件人：小王水果\n电话：13800000001\n上海市徐汇区漕溪北路88号', '李建国', '13800000001', '上海市上海市徐汇区', '发件人：小王水果 漕溪北路88号'],
  // 张家口 has such a district, 邢台 had one until 2020.
  ['河北省 邢台市 桥东区 中兴东大街5号 王强 13800000001', '王强', '13800000001', undefined, '河北省 邢台市 桥东区 中兴东大街5号'],
  ['吉林市船营区北京路1号 张三先生 13800000001 谢谢', '张三先生', '13800000001', '吉林省吉林市船营区', '北京路1号 谢谢'],
  ['广西省南宁市青秀区民族大道5号 13800000001 放前台', undefined, '13800000001', '广西壮族自治区南宁市青秀区', '民族大道5号 放前台'],
  // Several cities have such a district: the text goes whole into the street address.
  ['鼓楼区中山路5号 张三', '张三', undefined, undefined, '鼓楼区中山路5号'],
  ['13800000001', undefined, '13800000001', undefined, undefined],
])('%s', (text, name, mobile, area, detail) => {
  const found = recognise(text, provinces, surnames)
  const names = found.area && found.area.province.name + found.area.city.name + found.area.district.name
  expect([found.name, found.mobile, names, found.detail]).toEqual([name, mobile, area, detail])
})

test.each([
  ['张三 广东东莞南城街道5号', '东莞市', '南城街道5号'],
  ['广东省中山市中山三路5号 张三', '中山市', '中山三路5号'],
  ['鼓楼区中山公园3号 张三', undefined, '鼓楼区中山公园3号'],
])('%s, where cities have no districts', (text, city, detail) => {
  const bare = provinces.map(({ list, ...province }) => ({ ...province, list: list!.map(({ id, name }) => ({ id, name })) }))
  const found = recognise(text, bare, surnames)
  expect([found.area?.district.name, found.detail]).toEqual([city, detail])
})

test('a street address alone may name another place than the last one\'s, or none', () => {
  const [zhejiang] = provinces.filter(({ name }) => name === '浙江省')
  const hangzhou = zhejiang!.list!.find(({ name }) => name === '杭州市')!
  const ids = [zhejiang!.id, hangzhou.id, hangzhou.list!.find(({ name }) => name === '西湖区')!.id]
  const elsewhere = ['武汉东湖高新区光谷大道77号', '武汉光谷大道77号', '江北区观音桥步行街', '河西区友谊路5号', '沭阳县人民路3号', '义乌稠州北路5号', '广州花园酒店1608房', '我搬到南京了 中山东路145号', '新家 郑州花园路39号']
  const anywhere = ['杭州文三路478号', '杭州市文三路478号', '西湖区文三路478号', '愚园路172号阳光小区3栋', '延安路1号 东区3栋', '万科城市花园3栋201', '天通苑西三区12号楼', '南京西路5号', '5号超市楼上', '沙溪镇白云中路5号', '东方花园5栋201', '中山花园2幢', '鞍山新村5号', '浙江大学家属区12幢301', '浙江大学南区3幢', '吉林大路12号', '福州路465号 海南大厦8楼']
  const isElsewhere = (detail: string) => liesElsewhere(detail, provinces, ids)
  expect([...elsewhere, ...anywhere].filter(isElsewhere)).toEqual(elsewhere)
})

test('parcels go where the table of pasted addresses has them go', () => {
  const read = (line: string) => {
    const [text] = line.split(' → ')
    const { name, mobile, area, detail } = recognise(text.replaceAll('\\n', '\n'), provinces, surnames)
    const region = area && area.province.name + area.city.name + area.district.name
    return `${text} → ${[name, mobile, region, detail].map((one) => one ?? '–').join(' | ')}`
  }
  const others = pasted.split('\n').filter((line) => line && !line.startsWith('#') && read(line) !== line)
  expect(others.map(read)).toEqual(others)
})
