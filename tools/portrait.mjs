// Takes the picture of the mall that stands in the README: run "npm start", then "node tools/portrait.mjs".
import { chromium } from 'playwright-core'
import { runnerImport } from 'vite'
import sharp from 'sharp'

const address = process.argv[2] ?? 'http://localhost:5173/'
const screens = ['/pages/index/index', '/pages/goods/goods?id=301', '/pages/cart/cart', '/pages/user-center/user-center']
const [WIDTH, HEIGHT, GAP] = [390, 844, 24]

const { module } = await runnerImport('./tests/chromium.ts')
const browser = await chromium.launch({ executablePath: await module.findChromium() })
const context = await browser.newContext({ viewport: { width: WIDTH, height: HEIGHT }, isMobile: true, hasTouch: true, reducedMotion: 'reduce' })
const reply = await context.request.post(`${address}api?_mall_id=1&r=registered/login`, {
  form: { type: 'username', mobile: '13800000001', password: 'demo1234' },
})
const { access_token } = (await reply.json()).data
const call = (route, form) => context.request.post(`${address}api?_mall_id=1&r=${route}`, { form, headers: { 'x-access-token': access_token } })
await call('cart/add', { goods_id: 101, attr: 101000, num: 2 })
await context.addInitScript((token) => localStorage.setItem('_USER_ACCESS_TOKEN_1_mobile', JSON.stringify(token)), access_token)

const corners = Buffer.from(`<svg width="${WIDTH}" height="${HEIGHT}"><rect width="100%" height="100%" rx="28"/></svg>`)
const layers = []
for (const [index, route] of screens.entries()) {
  const page = await context.newPage()
  await page.goto(`${address}?#${route}`)
  await page.waitForLoadState('networkidle')
  await page.waitForTimeout(1500)
  const input = await sharp(await page.screenshot()).composite([{ input: corners, blend: 'dest-in' }]).png().toBuffer()
  layers.push({ input, left: GAP + index * (WIDTH + GAP), top: GAP })
}
await browser.close()

const canvas = sharp({ create: { width: GAP + screens.length * (WIDTH + GAP), height: HEIGHT + 2 * GAP, channels: 3, background: '#dfe3e8' } })
await sharp(await canvas.composite(layers).png().toBuffer()).resize({ width: 1200 }).webp({ quality: 82 }).toFile('tools/portrait.webp')
