import type { MiddlemanApplication } from '@/core/records/community'

/** Who has been a captain since before the mall was opened; `joined` counts days. */
export const earlierCaptains: (MiddlemanApplication & { user_id: number; joined: number })[] = [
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
]
