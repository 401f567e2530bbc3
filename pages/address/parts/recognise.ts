import type { Area, Region } from '@/core/records/address'

/** What a pasted text gave; a piece that it did not hold is missing. */
export interface Recognised {
  name?: string
  mobile?: string
  area?: Area
  detail?: string
}

const LABEL = /(?:收货人|收件人|联系人|姓名|手机号码?|联系电话|联系方式|电话|所在地区|地区|收货地址|详细地址|地址)\s*[:：]/g
const NAMED = /(?:收货人|收件人|联系人|姓名)(?:姓名)?\s*[:：]?\s*([^\s,，;；:：\d]+)/
const MOBILE = /(?<!\d)(?:\+?86[-\s]?)?(1[3-9]\d[-\s]?\d{4}[-\s]?\d{4})(?!\d)/
const LANDLINE = /(?<!\d)(0\d{2,3}-?\d{7,8})(?!\d)/

/** What people leave out of a region's name: "深圳" for "深圳市", "延边" for "延边朝鲜族自治州". */
const KIND = /^(?:.*族|维吾尔)?(?:自治|特别行政)?(?:地区|新区|[省市区县旗州盟])$/

/** How many characters at a place of the text name this region, in full or in short. */
function read(text: string, at: number, { name }: Region): number {
  let same = 0
  while (same < name.length && text[at + same] === name[same]) same++
  if (same < 2) return 0
  if (same === name.length) return same
  if (!KIND.test(name.slice(same))) return 0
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
        for (const district of city.list ?? []) {
          const inDistrict = read(text, afterCity, district)
          const named = inProvince + inCity + inDistrict
          if (inDistrict && named > (best?.named ?? 0)) {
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

/** Reads consignee, phone, region and street address out of a text such as a chat message. */
export function recognise(pasted: string, provinces: Region[], surnames: string[]): Recognised {
  const found: Recognised = {}
  let text = pasted
  const take = (part: string) => (text = text.replace(part, ' '))

  const phone = MOBILE.exec(text) ?? LANDLINE.exec(text)
  if (phone) {
    found.mobile = phone[1].replace(/\D/g, '')
    take(phone[0])
  }
  const named = NAMED.exec(text)
  if (named) {
    found.name = named[1]
    take(named[0])
  }
  text = text.replace(LABEL, ' ').replace(/市辖区|[,，;；、|]/g, ' ')

  const region = findArea(text, provinces)
  if (region) {
    found.area = region.area
    text = `${text.slice(0, region.from)} ${text.slice(region.to)}`
  }
  const words = text.split(/\s+/).filter(Boolean)
  if (!found.name) {
    const at = words.findIndex((word) => isName(word, surnames))
    if (at >= 0) [found.name] = words.splice(at, 1)
  }
  if (words.length) found.detail = words.join(' ')
  return found
}
