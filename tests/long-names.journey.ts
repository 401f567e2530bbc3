import { expect, inject, test } from 'vitest'
import { topPage, visit } from './mall'

const NAME = '手工青瓷茶杯带盖带滤网哑光釉面大容量家用办公室用一人一杯礼盒装经典款加厚防烫特别版'

/** What long names had pushed off the screen or under something else, and who looks there. */
const places = [
  ['13800000001', '/pages/user-center/user-center', '[aria-label=付款码]'],
  ['13800000001', '/pages/order/city-map/city-map', '[aria-label=给骑手打电话]'],
  ['13800000004', '/pages/order/clerk/clerk', '.clerk-goods strong'],
  ['13800000004', '/plugins/clerk/order/order', 'article b'],
]

test('long names leave prices and buttons on the screen', async () => {
  const { examples } = (await (await fetch(`${inject('address')}demo-control`)).json()) as { examples: Record<string, Record<string, string>> }
  for (const [mobile, route, place] of places) {
    const { page, open, signIn } = await visit({ viewport: { width: 320, height: 640 } })
    await signIn(mobile)
    await page.route(({ pathname }) => pathname === '/api', async (call) => {
      const response = await call.fetch()
      await call.fulfill({ response, body: (await response.text()).replace(/("(?:attr_|nick)?name":)"[^"]*"/g, `$1"${NAME}"`) })
    })
    await open(`${route}?${new URLSearchParams(examples[route])}`)
    const found = topPage(page).locator(place).first()
    await found.waitFor()
    const { x, width } = (await found.boundingBox())!
    expect(x + width, route).toBeLessThanOrEqual(320)
    // Nothing lies over it.
    await found.tap({ trial: true })
  }
})
