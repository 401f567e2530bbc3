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

// Such a style would come and go with the pages that were open before.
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
