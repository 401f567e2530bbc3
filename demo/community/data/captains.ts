/*
 * Lists the captains and applicants a demo mall begins with, as plain data. The first three
 * entries carry no status and bring their own region and coordinates. The last three cover one
 * waiting, one refused and one removed application.
 */
import { MiddlemanStatus, type MiddlemanApplication } from '@/core/records/community'

interface Told extends MiddlemanApplication {
  /**
   * Orders refer to a captain by this number in their captain_id; the neighbours' orders use 7 and
   * 8.
   */
  user_id: number
  /** Days since the mall decided. */
  joined: number
  /** Missing for those whom the mall has approved. */
  status?: MiddlemanStatus
  /**
   * Set here for the refused and the removed entry, not for the waiting one.
   */
  reason?: string
}

/**
 * Spread at the start of an entry, so a field the entry names itself would win. All who use it
 * share one point on the map.
 */
const nearby = { province_id: 330000, city_id: 330100, district_id: 330106, latitude: 30.2702, longitude: 120.1303 }

/** Who has been a captain since before the mall was opened, or has applied. */
export const earlierCaptains: Told[] = [
  {
    user_id: 7, joined: 120, name: '周敏', mobile: '13800000016', province_id: 330000, city_id: 330100, district_id: 330106,
    location: '翠苑三区', detail: '翠苑街道学院路 77 号 3 幢一楼便利店', latitude: 30.2851, longitude: 120.1236,
  },
  {
    user_id: 8, joined: 45, name: '许大伟', mobile: '13800000017', province_id: 330000, city_id: 330100, district_id: 330105,
    location: '大关西苑', detail: '大关街道香积寺路 12 号 传达室旁', latitude: 30.3035, longitude: 120.1512,
  },
  {
    user_id: 6, joined: 20, name: '何禾', mobile: '13800000006', province_id: 310000, city_id: 310100, district_id: 310106,
    location: '静安寺', detail: '静安寺街道愚园路 168 弄 9 号 门厅', latitude: 31.2238, longitude: 121.4451,
  },
  { ...nearby, user_id: 11, joined: 1, status: MiddlemanStatus.waiting, name: '周一', mobile: '13800000011', location: '古荡新村', detail: '古荡街道文二路 31 号 水果店' },
  {
    ...nearby, user_id: 12, joined: 3, status: MiddlemanStatus.refused, reason: '提货地址不完整，请写明楼号和门牌',
    name: '吴二', mobile: '13800000012', location: '求是新村', detail: '小区门口',
  },
  {
    ...nearby, user_id: 13, joined: 9, status: MiddlemanStatus.removed, reason: '连续三个月没有收单',
    name: '郑三', mobile: '13800000013', location: '玉古公寓', detail: '玉古路 162 号 传达室',
  },
]
