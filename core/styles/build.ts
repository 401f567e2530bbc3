import type { Declaration, Plugin, Rule } from 'postcss'

// What the build makes of the style sheets. People go on writing what is short.

/** Sizes are written in rpx, 1/750 of the screen's width; a rem is 100 of them. */
const rpxToRem: Plugin = {
  postcssPlugin: 'rpx-to-rem',
  Once(root) {
    root.replaceValues(/-?[\d.]+rpx\b/g, { fast: 'rpx' }, (text) => `${+(parseFloat(text) / 100).toFixed(4)}rem`)
  },
}

/** In the order in which a browser carries them out. */
const moves = ['translate', 'rotate', 'scale', 'transform']

/** "0 -50%" as "translate(0, -50%)"; a blank within brackets parts nothing. */
const asFunction = ({ prop, value }: Declaration) =>
  prop === 'transform' || value === 'none' ? value : `${prop}(${value.match(/(?:\((?:[^()]|\([^()]*\))*\)|[^\s()])+/g)!.join(', ')})`

function joinMoves(rule: Rule) {
  const found = rule.nodes.filter((node): node is Declaration => node.type === 'decl' && moves.includes(node.prop))
  if (found.every(({ prop }) => prop === 'transform')) return
  const value = [...found].sort((one, other) => moves.indexOf(one.prop) - moves.indexOf(other.prop)).map(asFunction).join(' ')
  const last = found.pop()!
  last.prop = 'transform'
  last.value = value
  for (const one of found) one.remove()
}

/** Leaves the line with a value that older phones know. The newer value goes into a rule that only newer browsers follow. */
function splitOff(line: Declaration, known: string, plain: string) {
  const rule = line.parent as Rule
  const newer = rule.clone({ nodes: [] })
  newer.append(line.clone())
  rule.after({ name: 'supports', params: `(${known})`, nodes: [newer], source: rule.source })
  line.value = plain
}

/** Units of the screen that follow the browser's bars, such as "dvh". */
const heedingBars = /(\d)[dsl](v(?:[hwib]|min|max))\b/g

function addPlainSize(line: Declaration) {
  const plain = line.value.replace(heedingBars, '$1$2')
  // With var() or env() in it, a browser takes the line in spite of the unknown unit, and the element then has no height at all.
  if (/\b(var|env)\(/.test(line.value)) splitOff(line, 'height: 1dvh', plain)
  else line.cloneBefore({ value: plain })
}

/**
 * For phones of 2021. `translate`, `rotate` and `scale` become one `transform`, so they do not add up when two rules
 * reach the same element; what else is newer gets what stood for it before. What has no such form is refused. Nested
 * rules, newer colours and ranges in media queries are the minifier's business: it knows the build's target.
 */
const olderPhones: Plugin = {
  postcssPlugin: 'older-phones',
  Once(root) {
    root.walkRules((rule) => {
      const isGuarded = rule.parent?.type === 'atrule' && (rule.parent as { params?: string }).params?.includes('selector(:has(')
      if (rule.selector.includes(':has(') && !isGuarded) {
        throw rule.error('Phones of 2021 pass over :has. Use a class; what only decorates may stand in "@supports selector(:has(a))".')
      }
      joinMoves(rule)
    })
    root.walkAtRules(/^(layer|container|scope)$/, (rule) => {
      throw rule.error(`Phones of 2021 pass over all that stands in @${rule.name}.`)
    })
    const lines: Declaration[] = []
    root.walkDecls((line) => void lines.push(line))
    for (const line of lines) {
      if (line.value.includes('color-mix(')) throw line.error('Phones of 2021 know no color-mix(). Lay var(--lighten) over the colour.')
      if (/\bsubgrid\b|\dcq[a-z]+\b/.test(line.value)) throw line.error('Phones of 2021 know neither subgrid nor sizes of a container.')
      if (/^(transition|will-change)/.test(line.prop)) line.value = line.value.replace(/\b(translate|rotate|scale)\b(?!\()/g, 'transform')
      if (line.value.search(heedingBars) >= 0) addPlainSize(line)
      // Older phones don't know "auto" here. Without any size, rows out of sight would have no height, and lists would
      // load one page after the other.
      if (line.prop === 'contain-intrinsic-size') line.cloneBefore({ value: line.value.replace(/\bauto /g, '') })
      // The minifier would drop the first of two plain lines, so the newer one gets a rule of its own.
      if (line.prop === 'overflow' && line.value === 'clip') splitOff(line, 'overflow: clip', 'hidden')
    }
  },
}

/** Has the names of palette.css used; the linter does so in templates. Libraries keep their own figures. */
const named: Plugin = {
  postcssPlugin: 'named',
  Once(root) {
    if (root.source?.input.file?.includes('/node_modules/')) return
    root.walkDecls('z-index', (line) => {
      if (Number(line.value) > 9) throw line.error('Take a --layer of core/styles/palette.css.')
    })
    root.walkDecls(/^(?!--(error|red)$)/, (line) => {
      if (/#ff4544/i.test(line.value)) throw line.error('Say which red is meant: var(--theme-color), var(--error) or var(--red).')
    })
  },
}

export const styleSteps = [rpxToRem, olderPhones, named]
