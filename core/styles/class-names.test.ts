import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

const sources = import.meta.glob<string>('/{core,components,pages,plugins}/**/*.vue', { query: '?raw', import: 'default', eager: true })

const files = Object.entries(sources).map(([path, source]) => {
  const styles = [...source.matchAll(/<style( scoped)?>(.*?)<\/style>/gs)]
  /** The classes that have a rule of their own. */
  const styled = (css: string) => [...css.matchAll(/(?<=^|[},]\s*)\.([\w-]+)(?=\s*[,{])/gm)].map(([, name]) => name!)
  const used = new Set([...source.matchAll(/\sclass="([^"]*)"/g)].flatMap(([, names]) => names!.split(' ')))
  return {
    path,
    source,
    tag: path.split('/').at(-1)!.replace('.vue', ''),
    global: styles.filter(([, isScoped]) => !isScoped).flatMap(([, , css]) => styled(css!)),
    own: new Set(styles.flatMap(([, , css]) => styled(css!)).filter((name) => used.has(name))),
  }
})

// A component's styles stay after its page was closed, so such a style would depend on the pages that were open before.
test('no component styles what another one has under the same name', () => {
  const clashes = files.flatMap(({ path, source, global }) =>
    global.flatMap((name) =>
      files
        .filter((other) => other.path !== path && other.own.has(name))
        // Restyling a part that it draws is a component's right.
        .filter(({ tag }) => !source.includes(`/${tag}.vue'`) && !source.includes(`<${tag}`))
        .map((other) => `.${name} of ${path} reaches ${other.path}`),
    ),
  )
  expect(clashes).toEqual([])
})

// The build puts the shared sheets behind those of the components, the development server before them.
test('no plain class of a component sets what a shared look of the same element sets', () => {
  const rulesOf = (css: string) =>
    [...css.matchAll(/^\.([\w-]+) {([^}]*)}/gm)].map(([, name, lines]) => ({ name, lines: [...lines!.matchAll(/([\w-]+):/g)].map(([, line]) => line!) }))
  const looks = ['looks', 'buttons'].flatMap((name) => rulesOf(readFileSync(`core/styles/${name}.css`, 'utf8')))
  expect(looks.length).toBeGreaterThan(10)
  const plain = Object.values(sources).flatMap((source) => [...source.matchAll(/<style>(.*?)<\/style>/gs)].flatMap(([, css]) => rulesOf(css!)))
  const elements = Object.values(sources).flatMap((source) => [...source.matchAll(/\sclass="([^"]*)"/g)].map(([, names]) => names!.split(' ')))
  const clashes = looks.flatMap((look) =>
    plain
      .filter(({ lines }) => lines.some((line) => look.lines.some((other) => `${line}-`.startsWith(`${other}-`) || `${other}-`.startsWith(`${line}-`))))
      .filter(({ name }) => elements.some((names) => names.includes(name!) && names.includes(look.name!)))
      .map(({ name }) => `.${name} against .${look.name}`),
  )
  expect(clashes).toEqual([])
})

// A misspelt variable leaves its rule without a value, and no tool tells of it.
test('styles name only variables that something sets', () => {
  const sheets = readdirSync('core/styles').filter((name) => name.endsWith('.css')).map((name) => `core/styles/${name}`)
  const texts = [...['index.html', ...sheets].map((name) => readFileSync(name, 'utf8')), ...Object.values(sources)]
  const theme = /interface Theme {(.*?)}/s.exec(readFileSync('core/records/mall.ts', 'utf8'))![1]!
  const set = new Set([...theme.matchAll(/^ +(\w+)\??:/gm)].map(([, name]) => `--theme-${name}`))
  for (const text of texts) for (const [, name] of text.matchAll(/(--[\w-]+)['"`]?\s*:/g)) set.add(name!)
  // Variables outside the theme may stay unset where a value stands beside them.
  const named = texts.flatMap((text) => [...text.matchAll(/var\((--theme-[\w-]+|--[\w-]+(?=\)))/g)].map(([, name]) => name!))
  expect(named.length).toBeGreaterThan(100)
  expect(named.filter((name) => !set.has(name))).toEqual([])
})

test('styles name only the fonts that there are', () => {
  const named = Object.values(sources).flatMap((source) => [...source.matchAll(/font(?:-family)?:[^;}]*?([\w-]+), sans-serif/g)].map(([, name]) => name!))
  expect(new Set(named)).toEqual(new Set(['price']))
})
