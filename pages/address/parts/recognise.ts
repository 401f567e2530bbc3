import { halfWidth } from '@/core/base/half-width'
import type { Area, Region } from '@/core/records/address'

/** What a pasted text gave; a piece that it did not hold is missing. */
export interface Recognised {
  name?: string
  mobile?: string
  area?: Area
  detail?: string
}

/** What apps and shops write before each piece. */
const ADDRESS = '(?:详细|公司|单位|家庭|家里|宿舍|常用|通[讯信]|新)?地址'
const PIECE = '收[件货]?[人方]?|[到寄发]|联系人|省份|城市|区县|省市区'
const WORD = `(?:(?:收货|收件|联系)人?)?(?:姓名|手机号码?|手机|电话号码|电话|方式|地区|${ADDRESS})|${PIECE}|所在(?:地区|街道)|邮政编码|邮编`
const LABEL = new RegExp(`(?:${WORD})\\s*[:：】\\]]|(?:${WORD})(?=\\s|$)|[【】[\\]]`, 'g')
const NAMED = /(?:收货人|收件人|联系人|姓名)[\s:：】\]]*(?!姓名|手机|电话|地址|地区|方式|信息)([^\s,，;；:：【[\d]+?)(?=手机|电话|联系|所在|地址|[\s,，;；:：【[\d]|$)/
/** Marketplaces hide a buyer's number behind one with an extension: "17812345678-1234". */
const MOBILE = /(^|\D)(?:\+?86[-\s]?)?(1[3-9]\d[-\s]?\d{4}[-\s]?\d{4})(?:\s?[-转]\s?(\d{3,4})(?![\d号室栋幢楼房弄铺单宿-]))?(?!\d)/
const LANDLINE = /(^|\D)(0\d{2,3}-?\d{7,8})(?!\d)/
const POSTCODE = /(?:^|[\s,，])\d{6}(?![^\s,，])/

const isChinese = (sign: string) => /[\u4e00-\u9fff]/.test(sign)

/** A bare word at the end of a longer one, as in "小米手机 ", labels nothing. */
const withoutLabels = (text: string) =>
  text.replace(LABEL, (label: string, at: number) => (isChinese(label.slice(-1)) && isChinese(text.charAt(at - 1)) ? label : ' '))

/** These signs take the places of the phone number and the region that were read, since a name stands beside the number or at an end. */
const PHONE = '☎'
const REGION = '⌂'

/** What people leave out of a region's name: "深圳" for "深圳市", "延边" for "延边朝鲜族自治州". */
const KIND = /^(?:.*(?:族|自治)|特别行政)?(?:地区|新区|林区|办事处|[省市区县旗州盟])$/

/** "广州天河北路" names a street, not the district 天河区, and "中山大学" no city. */
const STREET = /^[东南西北中一二三四五六七八九十]?(?:大道|大街|大?路|[街道巷])|^(?:大学(?!城)|医院|公园|纪念|图书|眼科|银行|市场)/

/** How many characters at a place of the text name this region, in full or in short. */
function readRegion(text: string, at: number, { name }: Region): number {
  let same = 0
  while (same < name.length && text[at + same] === name[same]) same++
  if (same < 2) return 0
  const rest = text.slice(at + same, at + same + 3)
  // "东莞市场路" names a market, "中山市民广场" a square.
  if (same === name.length) return /^(?:场|民[广中公])/.test(rest) ? 0 : same
  if (!KIND.test(name.slice(same)) || STREET.test(rest)) return 0
  // Many write "广西省".
  return rest[0] === name.at(-1) || rest[0] === '省' ? same + 1 : same
}

const skipBlanks = (text: string, at: number) => at + /^\s*/.exec(text.slice(at))![0].length

/** The district that the text names most fully below its province or city, with its place in the text. */
function findArea(text: string, provinces: Region[]) {
  let best: { area: Area; from: number; to: number } | undefined
  let most = 0
  for (let from = 0; from < text.length; from++) {
    const offer = (area: Area, to: number) => {
      const named = text.slice(from, to).replace(/\s/g, '').length
      if (named > most) [best, most] = [{ area, from, to }, named]
    }
    for (const province of provinces) {
      const inProvince = text.startsWith('吉林市', from) ? 0 : readRegion(text, from, province)
      const afterProvince = skipBlanks(text, from + inProvince)
      for (const city of province.list ?? []) {
        const inCity = readRegion(text, afterProvince, city)
        if (!inProvince && !inCity) continue
        const afterCity = skipBlanks(text, afterProvince + inCity)
        for (const district of city.list ?? []) {
          // "青岛市南区" and "云南大理市" say "市" and "大理" once.
          const at = inCity ? [afterCity - 1, afterProvince].find((at) => text.startsWith(district.name, at)) ?? afterCity : afterCity
          const inDistrict = readRegion(text, at, district)
          if (inDistrict) offer({ province, city, district }, at + inDistrict)
        }
        // A few cities have no districts, and stand for their own; some apps write them twice.
        if (inProvince && inCity && !city.list?.length)
          offer({ province, city, district: city }, afterCity + (text.startsWith(city.name, afterCity) ? city.name.length : 0))
      }
    }
  }
  // "吴江市" for what is 吴江区 by now
  if (best && /[^省市州盟区县旗][市区县旗]/.test(text.slice(best.to - 1, best.to + 1))) best.to++
  return best
}

/** Another city had such a district until it was dissolved, or people call a part of it so. Towns have namesakes everywhere. */
const VAGUE = /^(?:双桥|桥东|清河|东湖|滨湖|城[东北]|西市|南关|江南|河西|古城|老城|滨海新|新社|大社|.)区$|开发|高新|经济|工业|其[他它]|[^市区县旗]$/

/**
 * People leave out what lies above "东莞市", "昆山市" or "盐田区", of which there is only one. A company's name doesn't tell where it is,
 * nor does what stands behind another address or names another city.
 */
function findAlone(text: string, provinces: Region[]) {
  const address = ` ${text.replace(/[^\s镇区街道路村]*(?:公司|厂|店(?![市区])|[商分]会(?!大))/g, (company) => ' '.repeat(company.length))}`
  const areas = provinces.flatMap((province) => (province.list ?? []).flatMap((city) =>
    (city.list?.length ? city.list : [city]).map((district): Area => ({ province, city, district }))))
  const words = address.split(/\s+/)
  const regions = provinces.flatMap((province) => [province, ...(province.list ?? [])])
  const named = regions.filter((region) => words.some((word) => readRegion(word, 0, region)))
  for (const area of areas) {
    if (named.some((region) => region !== area.province && region !== area.city)) continue
    const { name } = area.district
    const from = address.indexOf(` ${name}`)
    const isKnown = from >= 0 && !VAGUE.test(name) && readRegion(text, from, area.district) && !/\S\S[省市州县区镇街路]/.test(address.slice(0, from))
    if (isKnown && areas.filter(({ district }) => district.name === name).length === 1) return { area, from, to: from + name.length }
  }
}

/** "麻烦寄到", "谢谢", "周末送" and "万通中心" begin like names. */
const NO_NAME = /^(?:麻烦|谢谢|代收|兰州|麦当劳|周(?:末|[一二三四五六日](?:$|[前后上下到送]))|(?:山[东西]|吉林|江[苏西]|安徽|福建|广[东西]|海南|云南|甘肃|宁夏)..)|(?:[省市区县路街道巷镇乡村栋幢号楼室苑园]|中心|广场|大厦)$/

function isName(word: string, surnames: string[]) {
  if (!/^[\u4e00-\u9fff]{2,5}$/.test(word) || NO_NAME.test(word)) return false
  const surname = surnames.find((one) => one.length === 2 && word.startsWith(one)) ?? surnames.find((one) => word.startsWith(one))
  return surname !== undefined && word.length > surname.length && word.length <= surname.length + 3
}

/** What people ask of the shop or the courier, behind all else. */
const REMARK = /[放送发寄付急勿快斤箱件]|.楼|不要|电话|驿站|同号|单元/

/** The word that names the consignee; right behind the region stands the street, also where it begins like a surname. */
function findName(words: string[], surnames: string[]): number {
  const beside = (at: number) => [words[at - 1], words[at + 1]]
  const names = words.flatMap((word, at) => (isName(word, surnames) && beside(at).some((one) => !one || one === PHONE) ? [at] : []))
  const known = names.find((at) => words[at - 1] !== REGION) ?? names[0]
  if (known !== undefined) return known
  // 阿依夏木·买买提 and 豆豆妈 begin with no surname. A name then has a "·", or stands alone with the number before region and street,
  // or behind all, where others write "放前台".
  const isAlone = words.indexOf(REGION) === 2 && words.length > 3
  const isLast = (at: number) =>
    at > 2 && at === words.length - 1 && words.includes(REGION) && words[at].length < 7 && !NO_NAME.test(words[at]) && !REMARK.test(words[at])
  return words.findIndex((word, at) =>
    !/[\d☎⌂]/.test(word) && words[at - 1] !== REGION && beside(at).includes(PHONE) && (word.includes('·') || (isAlone && at < 2) || isLast(at)))
}

/**
 * What a parcel's label says of its sender, up to the consignee. Behind the consignee, a sender has a colon or a number; all else is a
 * remark. So is what somebody asks for behind the sender's name.
 */
const SENDER = new RegExp(
  '(?:[寄发][件货](?:人|方(?!式)|信息|姓名|电话(?!(?:通知|联系)(?![人:：]))|手机|地址)|(?:^|[^\\w\u4e00-\u9fff])[寄发][件货]?方?[\\s:：】])'
  + '(?:[^]*?(?=收[件货方]|[^\\w\u4e00-\u9fff][收到][\\s:：】])|'
  + '\\s*[:：】]\\s*(?:[^\\s,，;；。]+(?=[\\s,，;；。]+(?:请|[放送别勿]|不要|麻烦)[^省市州县区镇路街\\w:：]*$)|[^]*)|'
  + '[^]*[\\d*-]{7}[^]*)', 'g')

/** Reads consignee, phone, region and street address out of a text such as a chat message; `pasted.txt` has what becomes of many. */
export function recognise(pasted: string, provinces: Region[], surnames: string[]): Recognised {
  const found: Recognised = {}
  let text = pasted
    // Phones put invisible marks around copied numbers.
    .replace(/\p{Cf}/gu, '')
    .replace(/[０-９＋－]/g, halfWidth)
    // "张三收", "张三（收）" and "（张三收）"
    .replace(/[（(]([\u4e00-\u9fff]*)收[)）]/g, ' $1 ')
    .replace(/([\u4e00-\u9fff]{2})收(?=\s|$)/g, '$1 ')
    // "黄永发：138…" has no label, nor has "黄永发：广东省…".
    .replace(/([\u4e00-\u9fff][到寄发])[:：]/g, '$1 ')

  const phone = MOBILE.exec(text) ?? LANDLINE.exec(text)
  if (phone) {
    found.mobile = phone[2].replace(/\D/g, '')
    text = text.replace(phone[0], `${phone[1]} ${PHONE} `)
    if (phone[3]) text = text.replaceAll(`[${phone[3]}]`, ' ')
  }
  const named = NAMED.exec(text)
  if (named) {
    found.name = named[1]
    text = text.replace(named[0], ' ')
  }
  text = withoutLabels(text).replace(POSTCODE, ' ').replace(/市辖区|(?:省|自治区)直辖县级行政区划|[,，;；、|。]|\.(?=[\u4e00-\u9fff])/g, ' ').replace(/(^|[^\u4e00-\u9fff])(北京|天津|上海|重庆)市?\s*(?=\2市)/g, '$1')

  const region = findArea(text, provinces) ?? findAlone(text, provinces)
  if (region) {
    found.area = region.area
    // Some apps write the region a second time, before the street.
    const written = [...text.slice(region.from, region.to).replace(/\s/g, '')]
    text = text.replace(new RegExp(written.join('\\s*'), 'g'), ` ${REGION} `)
  }
  const words = text.split(/\s+/).filter(Boolean)
  // Some twenty million people have a surname that the list lacks.
  const at = found.name ? -1 : findName(words, [...surnames, ...'肖付覃兰代麦隋苟丘丛迟邝芦栗谌粟冼仝朴练漆卿邸辜亓'])
  // "张三丰：138…"
  if (at >= 0) found.name = words.splice(at, 1)[0]!.replace(/[:：]$/, '')
  if (phone?.[3]) words.push(`转${phone[3]}`)
  const detail = words.filter((word) => word !== PHONE && word !== REGION).join(' ')
  if (detail) found.detail = detail

  const own = pasted.replace(SENDER, ' ')
  if (own === pasted) return found
  // Some labels name the sender among what is the consignee's: nothing may get lost with it.
  const rest = recognise(own, provinces, surnames)
  return (Object.keys(found) as (keyof Recognised)[]).every((piece) => rest[piece]) ? rest : found
}

/** A 小区, a 东区 behind a house and a 三区 may lie anywhere. */
const DISTRICT = /[^\w小社校超城都][省市县](?![场集])|[^\w小社校园厂业属墅务活宅舍一二三四五六七八九十东南西北]区|[^\s\w号苑园里村学][东南西北]区/

/** "东方花园", "中山花园" and "永安里" are called like places, and may lie anywhere, too; "广州花园" lies in 广州. */
const ESTATE = /^..(?:花园|明珠|广场|小区|新村|嘉园|[里苑])(?!.?[路街道])/
const NAMESAKE = /^(?:中山|朝阳|长春|大同|安康|黄山|丽江|..新村)/

/** Whether a street address of which no region was read lies elsewhere than in the region with these ids. */
export function liesElsewhere(detail: string, provinces: Region[], ids: (number | undefined)[]): boolean {
  const above = provinces.flatMap((province) => [province, ...(province.list ?? [])])
  const regions = provinces.flatMap((province) => [province, ...(province.list ?? []).flatMap((city) => [city, ...(city.list ?? [])])])
  // What lies above 重庆's counties is called "县".
  const rest = regions.reduce((text, { id, name }) => (ids.includes(id) && name.length > 1 ? text.replace(name, '') : text), detail)
  // Streets are called after districts everywhere, and towns have namesakes.
  const others = regions.filter(({ id, name }) => !ids.includes(id) && /[省市州盟]$|[治政]区$/.test(name))
  // "新家：武汉…" and "我搬到武汉了" name a city; behind a street stands a house, such as 海南大厦.
  const places = /^.*?(?:[路街道巷弄\d]|$)/.exec(rest)![0].split(/[^\w\u4e00-\u9fff]+|[到在住送寄]/)
  const counts = (place: string) => (ESTATE.test(place) ? others.filter((region) => above.includes(region) && !NAMESAKE.test(place)) : others)
  return DISTRICT.test(rest) || places.some((place) => counts(place).some((region) => readRegion(place, 0, region)))
}
