import stylistic from '@stylistic/eslint-plugin'
import vue from 'eslint-plugin-vue'
import { readFileSync } from 'node:fs'
import ts from 'typescript-eslint'

const parts = { regex: '^@/.*/parts/', message: 'What lies in parts/ belongs to the pieces beside it; what others need moves up.' }

const oneWay = 'Imports point one way: pages → components → core.'

const sideways = { regex: '^(\\./)?(\\.\\./)+(?!(parts|image|json)/)[\\w-]+/', message: 'Other folders are named from the root, "@/…", where the rules see them.' }

const pictureOrder = {
  selector: 'VStartTag > VAttribute[key.argument.name="src"] ~ VAttribute[key.name="loading"]',
  message: 'Attributes are set in their order: "loading" after "src" comes too late for a picture that another place has asked for.',
}

/** A function of a record, also where it is taken out of it: `a.name` and `{ name } = a`. */
const taken = (names) => `:matches(MemberExpression > Identifier.property, ObjectPattern > Property > Identifier.key)[name=/^(${names})$/]`

/** Figures that have a name in core/styles/palette.css; in style sheets the build refuses them. */
const unnamed = [
  {
    selector: 'VAttribute[key.name="z-index"] VLiteral[value=/^\\d/], VAttribute[key.argument.name="z-index"] Literal, Property[key.name="zIndex"] Literal[value>9]',
    message: 'Take a --layer of core/styles/palette.css.',
  },
  {
    selector: ['VLiteral', 'VExpressionContainer Literal'].map((text) => `${text}[value=/#ff4544/i]`).join(),
    message: 'Say which red is meant: var(--theme-color), var(--error) or var(--red).',
  },
]

/** Functions that phones of 2021 lack: the types allow them, and the build can't translate them. */
const tooNew = [
  {
    selector: taken('findLast|findLastIndex|toSorted|toReversed|toSpliced|with|hasOwn|canParse|groupBy|withResolvers'),
    message: 'Phones of 2021 lack this function. core/base/since-2021.ts has short ones in place of some.',
  },
  { selector: 'MemberExpression[object.name="URL"][property.name="parse"]', message: 'Phones of 2021 lack this function: use parseAddress().' },
  { selector: taken('checkVisibility|roundRect|showPicker|(show|hide|toggle)Popover|startViewTransition'), message: 'Phones of 2021 lack this function.' },
  ...['Literal[value="scrollend"]', 'VAttribute[key.argument.name="scrollend"]'].map((selector) => ({
    selector,
    message: 'Phones of 2021 never tell that scrolling has ended, nor do iPhones before iOS 26.',
  })),
  { selector: taken('randomUUID'), message: 'Browsers have it under https only: newToken() names something once.' },
  { selector: 'MemberExpression[object.name="AbortSignal"]', message: 'Phones of 2021 lack its functions: use an AbortController.' },
  { selector: 'CallExpression[callee.name="structuredClone"]', message: 'Phones of 2021 lack this function: use deepClone().' },
  ...['Literal[regex.pattern=/\\(\\?<[=!]/]', 'Literal[value=/\\(\\?<[=!]/]', 'TemplateElement[value.raw=/\\(\\?<[=!]/]'].map((selector) => ({
    selector,
    message: 'iPhones before iOS 16.4 know no look-behind, and lose the whole file.',
  })),
]

const numberFields = JSON.parse(readFileSync(new URL('core/backend/fields.json', import.meta.url), 'utf8')).numbers.join('|')

const ofRecord = `MemberExpression:not([object.name="query"], [object.property.name="query"])[property.name=/^(${numberFields})$/]`

/** `Number(order.is_pay) === 1`, also with a default or taken out of its record. What an address says is text. */
const numberTwice = {
  selector: [
    `BinaryExpression[operator=/^[!=]==$/] > CallExpression[callee.name="Number"] > ${ofRecord}`,
    `BinaryExpression[operator=/^[!=]==$/] > CallExpression[callee.name="Number"] > LogicalExpression > ${ofRecord}`,
    `BinaryExpression[operator=/^[!=]==$/][right.type="Literal"] > CallExpression[callee.name="Number"] > Identifier[name=/^(${numberFields})$/]`,
  ].join(),
  message: 'This is a number once the reply has been read (core/backend/fields.ts): compare it as it is.',
}

/** What a screen reads once, while it is set up: the configuration may come later. */
const settled = 'Program > VariableDeclaration > VariableDeclarator'
const configuration = ':matches(CallExpression[callee.name="useMallConfig"], Identifier[name="mallConfig"])'
const readOnce = {
  selector: [
    `${settled}[id.type="ObjectPattern"] > ${configuration}`,
    `${settled} > MemberExpression > ${configuration}`,
    `${settled} > :matches(MemberExpression, LogicalExpression, ChainExpression, TemplateLiteral) ${configuration}`,
  ].join(),
  message: 'The configuration may come later than the screen: read it in computed().',
}

const globals = readFileSync(new URL('core/start/globals.ts', import.meta.url), 'utf8')
const helpers = /export const globals = \{([^}]+)/.exec(globals)[1].match(/[$\w]+/g)

/** Helpers that every template knows are imported only where the script uses them as well. */
const helperForTemplate = {
  create: (context) => ({
    ImportSpecifier(specifier) {
      const [{ references }] = context.sourceCode.getDeclaredVariables(specifier)
      const isForTemplate = references.length > 0 && references.every(({ vueUsedInTemplate }) => vueUsedInTemplate)
      const file = specifier.parent.source.value.split('/').at(-1)
      if (isForTemplate && helpers.includes(specifier.imported.name) && globals.includes(`/${file}'`))
        context.report({ node: specifier, message: 'Every template knows this helper (core/start/globals.ts): only scripts import it.' })
    },
  }),
}

/** The linter's own rule for imports passes over `import(…)`, whose code comes later. */
const lateImports = {
  meta: { schema: false },
  create: (context) => ({
    ImportExpression({ source }) {
      const path = context.sourceCode.getText(source).slice(1, -1)
      const broken = context.options.find(({ regex }) => new RegExp(regex).test(path))
      if (broken) context.report({ node: source, message: broken.message })
    },
  }),
}

const mall = { rules: { 'helper-for-template': helperForTemplate, 'late-imports': lateImports } }

/** Forbids imports whose path matches one of these patterns, in all files of a folder but tests and the demo's gallery. */
const keepOut = (folder, ...patterns) => ({
  files: [`${folder}/**/*.{ts,vue}`],
  ignores: ['**/*.test.ts', 'demo/gallery/**', 'demo/phone-of.ts'],
  rules: {
    '@typescript-eslint/no-restricted-imports': ['error', { patterns: [...patterns, parts] }],
    'mall/late-imports': ['error', ...patterns, parts],
  },
})

const guide = readFileSync(new URL('CONTRIBUTING.md', import.meta.url), 'utf8')
/** The rooms of a tree, in the order of their table in CONTRIBUTING.md. */
const roomsOf = (tree) => {
  const [section] = guide.split(`\n## The rooms of \`${tree}/\`\n`)[1].split('\n## ')
  return [...section.matchAll(/^\| `([\w-]+)\/` \|/gm)].map(([, room]) => room)
}

/** Keeps the order of a tree's rooms: each imports only from itself and those before it, but for types. `path` is how such imports begin. */
const keepOrder = (tree, path, ...patterns) => {
  const later = (known, message) => ({ regex: `^${path}(?!(${known.join('|')})/)[\\w-]+/`, message, allowTypeImports: true })
  return [
    // What lies in none of the rooms.
    keepOut(tree, ...patterns, later([], `Only the rooms of ${tree}/ use each other. A new one needs a line in their table in CONTRIBUTING.md.`)),
    ...roomsOf(tree).map((room, floor, rooms) =>
      keepOut(`${tree}/${room}`, ...patterns, later(
        rooms.slice(0, floor + 1),
        `In CONTRIBUTING.md, this room comes after ${tree}/${room}, or has no line yet. Take only types from it, or move what both need to an earlier one.`,
      ))),
  ]
}

// Type errors are the type checker's business; the linter watches for the mistakes that types allow.
export default ts.config(
  { ignores: ['dist/', 'dist-shell/', '**/public/', 'node_modules/', '.cache/'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  stylistic.configs.customize({ arrowParens: true, braceStyle: '1tbs', quoteProps: 'as-needed' }),
  { plugins: { mall } },
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
    rules: { 'mall/helper-for-template': 'error' },
  },
  {
    // Where the usual layout would make the code longer and no clearer.
    rules: {
      '@stylistic/indent': ['error', 2, { SwitchCase: 1, ignoredNodes: ['ConditionalExpression', 'ConditionalExpression *'] }],
      '@stylistic/list-style': 'off',
      '@stylistic/max-statements-per-line': 'off',
      '@stylistic/member-delimiter-style': ['error', { multiline: { delimiter: 'none' }, singleline: { delimiter: 'semi' } }],
      '@stylistic/multiline-ternary': 'off',
      '@stylistic/no-mixed-operators': 'off',
      '@stylistic/operator-linebreak': ['error', 'before', { overrides: { '=': 'after' } }],
      '@stylistic/quotes': ['error', 'single', { avoidEscape: true, allowTemplateLiterals: 'always' }],
    },
  },
  {
    rules: {
      'no-console': ['error', { allow: ['warn', 'error', 'info'] }],
      eqeqeq: ['error', 'smart'],
      'no-undef': 'off',
      'max-len': ['error', { code: 150, ignoreUrls: true, ignoreStrings: true, ignoreTemplateLiterals: true, ignoreRegExpLiterals: true }],
      // Records of the mall's configuration are open by nature.
      '@typescript-eslint/no-explicit-any': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'vue/no-v-html': 'error',
      'vue/no-restricted-static-attribute': ['error', { key: 'style', value: '/rpx/', message: 'The build turns rpx only in style sheets; bind the style and use rpx().' }],
      'vue/no-restricted-syntax': ['error', pictureOrder],
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/prop-name-casing': 'off',
      'vue/custom-event-name-casing': 'off',
      'vue/attribute-hyphenation': 'off',
      'vue/v-on-event-hyphenation': 'off',
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/attributes-order': 'off',
      'vue/component-definition-name-casing': 'off',
    },
  },
  {
    // Tables of cases and the demo's wares may have long rows; a screen's code is read line by line.
    files: ['{core,components,pages,plugins}/**'],
    ignores: ['**/*.test.ts'],
    // The path of a drawn icon is one word.
    rules: { 'max-len': ['error', { code: 150, ignoreUrls: true, ignoreRegExpLiterals: true, ignorePattern: "'M[\\d. ]+" }] },
  },
  {
    files: ['{core,components,pages,plugins,shell}/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts', 'core/styles/build.ts'],
    rules: {
      'no-restricted-syntax': ['error', ...tooNew, numberTwice, readOnce],
      'vue/no-restricted-syntax': ['error', pictureOrder, ...unnamed, ...tooNew, numberTwice, {
        selector: 'VAttribute[key.argument.name="style"] Property[key.name=/^(translate|rotate|scale)$/]',
        message: 'Phones of 2021 need "transform" here; only in style sheets the build sees to it.',
      }],
    },
  },
  {
    // The build and the development server order style sheets differently: between plain classes of a page and of what it draws, either may win.
    files: ['{pages,plugins}/**/*.vue'],
    rules: { 'vue/enforce-style-attribute': ['error', { allow: ['scoped'] }] },
  },
  ...keepOrder('core', '@/core/', sideways, { regex: '^@/(components|pages|plugins|demo)/', message: oneWay }),
  ...keepOrder('components', '@/components/', sideways, { regex: '^@/(pages|plugins|demo)/', message: oneWay }),
  keepOut('{pages,plugins}', sideways, { regex: '^@/(pages|plugins|demo)/', message: 'What a second screen needs moves up to components/.' }),
  ...keepOrder('demo', '(@/demo/|(\\.\\.?/)+(?!data/))', {
    regex: '^@/(components|pages|plugins|core/(?!records/|forms/|backend/api|screens/table|base/(money|time)))',
    message: 'The demo back end shares only records, routes and plain functions with the front-end.',
  }),
  {
    // The home page's code is a part of the first load, so this one file may import a page.
    files: ['core/start/main.ts'],
    rules: { '@typescript-eslint/no-restricted-imports': 'off' },
  },
  {
    files: ['demo/**'],
    rules: { 'no-restricted-properties': ['error', { object: 'Math', property: 'random', message: 'Whoever sees some of these can foretell the next: use chance().' }] },
  },
)
