import { plainAddress, readAddress } from '@/core/screens/address'

/** What advertising and messaging apps add to a link that they open, and what a shared link says of its sharer. */
const tracking = [
  'appid', 'appmsg_compact_url', 'wxwork_userid', 'weixinadinfo', 'gdt_vid', 'wxwwork_userid', 'qr_code_id',
  'user_id', 'scene', 'params', 'path',
]

/** The address as the mall's configuration would write it. */
export function withoutTracking(address: string): string {
  if (!tracking.some((name) => address.includes(name))) return address
  const { route, query } = readAddress(address)
  return plainAddress(route, Object.fromEntries(Object.entries(query).filter(([name]) => !tracking.includes(name))))
}
