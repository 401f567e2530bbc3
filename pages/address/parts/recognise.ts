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
const WORD = '(?:(?:收货|收件|联系)人?)?(?:姓名|手机号码?|手机|电话号码|电话|方式|地区|(?:详细)?地址)|收货人|收件人|联系人|所在(?:地区|街道)|邮政编码|邮编'
const LABEL = new RegExp(`(?:${WORD})\\s*[:：】\\]]|(?:${WORD})(?=\\s|$)|[【】[\\]]`, 'g')
const NAMED = /(?:收货人|收件人|联系人|姓名)[\s:：】\]]*(?!姓名|手机|电话|地址|地区|方式|信息)([^\s,，;；:：【[\d]+)/
/** Marketplaces hide a buyer's number behind one with an extension: "17812345678-1234". */
const MOBILE = /(^|\D)(?:\+?86[-\s]?)?(1[3-9]\d[-\s]?\d{4}[-\s]?\d{4})(?:\s?[-转]\s?(\d{3,4})(?![\d号室栋幢楼-]))?(?!\d)/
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
const KIND = /^(?:.*族|维吾尔)?(?:自治|特别行政)?(?:地区|新区|[省市区县旗州盟])$/

/** "广州天河北路" names a street, not the district 天河区, and "中山大学" no city. */
const STREET = /^[东南西北中]?(?:大道|大街|[路街道巷])|^(?:大学(?!城)|医院|公园|纪念|图书|眼科|银行|市场)/

/** How many characters at a place of the text name this region, in full or in short. */
function read(text: string, at: number, { name }: Region): number {
  let same = 0
  while (same < name.length && text[at + same] === name[same]) same++
  if (same < 2) return 0
  if (same === name.length) return same
  if (!KIND.test(name.slice(same)) || STREET.test(text.slice(at + same))) return 0
  return /[省市州]/.test(text[at + same] ?? '') ? same + 1 : same
}

const skipBlanks = (text: string, at: number) => at + /^\s*/.exec(text.slice(at))![0].length

/** The district that the text names most fully, with its place in the text. A district alone is no proof: many share a name. */
function findArea(text: string, provinces: Region[]) {
  let best: { area: Area; from: number; to: number; named: number } | undefined
  for (let from = 0; from < text.length; from++) {
    for (const province of provinces) {
      const inProvince = read(text, from, province)
      const afterProvince = skipBlanks(text, from + inProvince)
      for (const city of province.list ?? []) {
        const inCity = read(text, afterProvince, city)
        if (!inProvince && !inCity) continue
        const afterCity = skipBlanks(text, afterProvince + inCity)
        // A few cities have no districts, and stand for their own.
        for (const district of city.list?.length ? city.list : [city]) {
          const isCity = district.name === city.name
          const inDistrict = isCity && !text.startsWith(city.name, afterCity) ? 0 : read(text, afterCity, district)
          const named = inProvince + inCity + inDistrict
          // These are named once; but "中山" alone may be a street or a park, and "中山市场" a market.
          const isWhole = inCity === city.name.length && !/^(?:场|民[广中公])/.test(text.slice(afterCity))
          const isNamed = inDistrict || (isCity && inCity && (inProvince || isWhole))
          if (isNamed && named > (best?.named ?? 0)) {
            best = { area: { province, city, district }, from, to: afterCity + inDistrict, named }
          }
        }
      }
    }
  }
  return best
}

function isName(word: string, surnames: string[]) {
  if (!/^[\u4e00-\u9fff]{2,5}$/.test(word) || /[路街道巷镇乡村栋幢号楼室苑园]$/.test(word)) return false
  const surname = surnames.find((one) => one.length === 2 && word.startsWith(one)) ?? surnames.find((one) => word.startsWith(one))
  return surname !== undefined && word.length > surname.length && word.length <= surname.length + 3
}

/** The word that names the consignee; right behind the region stands the street, also where it begins like a surname. */
function findName(words: string[], surnames: string[]): number {
  const beside = (at: number) => [words[at - 1], words[at + 1]]
  const names = words.flatMap((word, at) => (isName(word, surnames) && beside(at).some((one) => !one || one === PHONE) ? [at] : []))
  const known = names.find((at) => words[at - 1] !== REGION) ?? names[0]
  if (known !== undefined) return known
  // 阿依夏木·买买提 and 豆豆妈 begin with no surname. A name then has a "·", or stands alone with the number before region and street.
  const isAlone = words.indexOf(REGION) === 2 && words.length > 3
  return words.findIndex((word, at) =>
    !/[\d☎⌂]/.test(word) && words[at - 1] !== REGION && beside(at).includes(PHONE) && (word.includes('·') || (isAlone && at < 2)))
}

/** Reads consignee, phone, region and street address out of a text such as a chat message. */
export function recognise(pasted: string, provinces: Region[], surnames: string[]): Recognised {
  const found: Recognised = {}
  let text = pasted
    // Phones put invisible marks around copied numbers.
    .replace(/\p{Cf}/gu, '')
    .replace(/[０-９＋－]/g, halfWidth)
    // "张三收", "张三（收）" and "（张三收）"
    .replace(/[（(]([\u4e00-\u9fff]*)收[)）]/g, ' $1 ')
    .replace(/([\u4e00-\u9fff]{2})收(?=\s|$)/g, '$1 ')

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
  text = withoutLabels(text).replace(POSTCODE, ' ').replace(/市辖区|[,，;；、|]/g, ' ').replace(/(北京|天津|上海|重庆)市?\s*(?=\1市)/g, '')

  const region = findArea(text, provinces)
  if (region) {
    found.area = region.area
    // Some apps write the region a second time, before the street.
    text = text.split(text.slice(region.from, region.to).trim()).join(` ${REGION} `)
  }
  const words = text.split(/\s+/).filter(Boolean)
  // Millions have a surname that the list lacks.
  const at = found.name ? -1 : findName(words, [...surnames, '肖', '付', '覃'])
  if (at >= 0) [found.name] = words.splice(at, 1)
  if (phone?.[3]) words.push(`转${phone[3]}`)
  const detail = words.filter((word) => word !== PHONE && word !== REGION).join(' ')
  if (detail) found.detail = detail
  return found
}
