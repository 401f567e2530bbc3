import { build, type Rollup } from 'vite'
import { beforeAll, expect, test } from 'vitest'
import { visit } from './mall'

// Only a real browser reads hostile markup as a shopper's browser would.
let script: string
beforeAll(async () => {
  const lib = { entry: 'core/backend/clean-html.ts', formats: ['iife' as const], name: 'cleaner' }
  const [{ output }] = (await build({ logLevel: 'warn', build: { write: false, lib } })) as Rollup.RollupOutput[]
  script = output[0].code
})

/** What is left of each source, as markup. */
async function clean(sources: string[]): Promise<string[]> {
  const { page } = await visit()
  await page.addScriptTag({ content: script })
  const cleaned = await page.evaluate(async (all) => {
    const { cleanHtml } = (globalThis as any).cleaner
    const boxes = all.map((source) => {
      const box = document.createElement('div')
      box.append(cleanHtml(source, 'https://cdn.test/'))
      document.body.append(box)
      return box.innerHTML
    })
    await new Promise((resolve) => setTimeout(resolve, 100))
    return [...boxes, String((globalThis as any).attacked)]
  }, sources)
  expect(cleaned.pop()).toBe('undefined')
  return cleaned
}

const image = (attributes: string) => `<img ${attributes}>`
const late = 'alt="" loading="lazy" decoding="async"'

test('rich text keeps what shops write and drops what could harm', async () => {
  const cases: [source: string, left: string][] = [
    ['<p>a</p><script>attacked = 1</script>', '<p>a</p>'],
    ['<p onclick="attacked = 1" id="app" class="popup">a</p>', '<p>a</p>'],
    ['<iframe src="https://a.test"></iframe><style>body { display: none }</style>a', 'a'],
    ['<form action="https://a.test"><input name="password">a</form>', 'a'],
    ['<svg><script>attacked = 1</script></svg><math><mi xlink:href="data:x,1"></mi></math>a', 'a'],
    ['<a href="javascript:attacked = 1">a</a>', '<a>a</a>'],
    ['<a href="java&#10;script:attacked = 1">a</a>', '<a>a</a>'],
    ['<a href="data:text/html,b">a</a><a href="weixin://pay">b</a>', '<a>a</a><a>b</a>'],
    ['<a href="https://a.test/?a=1">a</a><a href="tel:10086">b</a>', '<a href="https://a.test/?a=1">a</a><a href="tel:10086">b</a>'],
    ['<a href="tel:**21*1#">a</a><a href="tel:%2A%2a21*1%23">b</a>', '<a>a</a><a>b</a>'],
    ['<p style="color: red">a <b>b</b></p>', '<p style="color: red">a <b>b</b></p>'],
    ['<table width="100%"><tbody><tr><td colspan="2">a</td></tr></tbody></table>', '<table width="100%"><tbody><tr><td colspan="2">a</td></tr></tbody></table>'],
    ['<p>a</p>\n\n<p><b>b</b>\n<i>c</i></p>\n', '<p>a</p><p><b>b</b> <i>c</i></p>'],
    ['<p>\n\ta\n</p><div>\n  b<br>\n  c\nd<b>\ne</b>\n</div>', '<p>a</p><div>b<br>c\nd<b>\ne</b></div>'],
    [image('src="x:y" onerror="attacked = 1"'), ''],
    [image('src="data:image/png;base64,AA"'), image(`src="data:image/png;base64,AA" ${late} data-unsized=""`)],
    [image('src="/1.png" width="800" height="600"'), image(`src="https://cdn.test/1.png" width="800" ${late} height="600"`)],
    ['<video src="https://a.test/1.mp4" autoplay></video>', '<video src="https://a.test/1.mp4#t=0.01" controls="" preload="metadata" playsinline=""></video>'],
  ]
  expect(await clean(cases.map(([source]) => source))).toEqual(cases.map(([, left]) => left))
})
