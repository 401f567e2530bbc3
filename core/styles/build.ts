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

/** Leaves what older phones know, and gives the line a rule of its own for all that know more. */
function splitOff(line: Declaration, known: string, plain: string) {
  const rule = line.parent as Rule
  const newer = rule.clone({ nodes: [] })
  newer.append(line.clone())
  rule.after({ name: 'supports', params: `(${known})`, nodes: [newer], source: rule.source })
  line.value = plain
}

/** Sizes of the screen that heed the browser's bars. */
const heedingBars = /(\d)[dsl](v(?:[hwib]|min|max))\b/g

function addPlainSize(line: Declaration) {
  const plain = line.value.replace(heedingBars, '$1$2')
  // Beside var() and env() a browser first takes the unknown unit and then has no height at all.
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
      // Rows out of sight would have no height, and lists load one page after the other.
      if (line.prop === 'contain-intrinsic-size') line.cloneBefore({ value: line.value.replace(/\bauto /g, '') })
      // Of two plain lines the minifier would drop the first.
      if (line.prop === 'overflow' && line.value === 'clip') splitOff(line, 'overflow: clip', 'hidden')
    }
  },
}

export const styleSteps = [rpxToRem, olderPhones]
