import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { normalizePath, type Plugin, type Rolldown } from 'vite'

/** Pages that people send to each other: for most newcomers the first that they see. */
const SENT = ['/pages/goods/goods']
/** Pages that are often loaded by themselves: from a message, a bookmark, or because the phone had put the mall out of its memory. */
const OFTEN = [
  '/pages/cart/cart', '/pages/user-center/user-center', '/pages/cats/cats', '/pages/order/index/index', '/pages/order/order-detail/order-detail',
  '/pages/goods/list', '/pages/registered/index', '/pages/coupon/list/list',
]
const EARLY = '/core/start/early.ts'

/** A module and all that it needs. */
function withImports(id: string, graph: Rolldown.ChunkingContext, seen = new Set<string>()) {
  if (seen.has(id)) return seen
  seen.add(id)
  for (const needed of graph.getModuleInfo(id)?.importedIds.slice() ?? []) withImports(needed, graph, seen)
  return seen
}

const screens = () =>
  ['pages', 'plugins'].flatMap((folder) => readdirSync(folder, { recursive: true }) as string[]).filter((file) => /^(?!.*parts).*\.vue$/.test(file))

/**
 * How the front-end is cut into files: what the host page needs at once, the first load, what one screen in fourteen
 * shares, and the rest of the pages that newcomers open first. Each would otherwise come in a dozen small files, which
 * queue on a slow line. The rest is cut by itself.
 */
function files(): Rolldown.CodeSplittingGroup[] {
  /** What these modules need, all in one file. */
  const together = (name: string, priority: number, ...sources: string[]): Rolldown.CodeSplittingGroup => {
    const entries = sources.map((source) => normalizePath(fileURLToPath(new URL(`.${source}`, import.meta.url))))
    let needed: Set<string> | undefined
    return {
      name: (id, graph) => ((needed ??= new Set(entries.flatMap((entry) => [...withImports(entry, graph)]))).has(id) ? name : null),
      debugName: name,
      priority,
    }
  }
  return [
    together('early', 5, EARLY),
    { name: 'start', tags: ['$initial'], priority: 4 },
    { name: 'common', test: /^(?!.*(node_modules|\.css$))/, minShareCount: Math.ceil(screens().length / 14), priority: 3 },
    // The home page and the user centre use these as well. Inside the next file, they would bring along all of it.
    { name: 'pieces', test: /app-buy-prompt|app-vip-card/, priority: 2 },
    together('sent', 1, ...SENT.map((route) => `${route}.vue`)),
  ]
}

/**
 * Browsers usually compile a function only when it is first called, in the middle of drawing. This word at a file's head
 * has all of them compiled beforehand, beside the main thread: goods are on the screen a tenth sooner.
 */
const COMPILE_AHEAD = '//# allFunctionsCalledOnLoad'

/**
 * Runs in the host page. It fetches the code of the page that was asked for, if that is one of SENT or OFTEN, and under
 * "" the files that all pages but the home page need. `early.ts` calls it after asking for the page's record, which would
 * otherwise queue behind the files.
 */
const fetchPageFiles = (files: Record<string, string[]>) => `
function fetchPageFiles() {
  for (const [route, files] of Object.entries(${JSON.stringify(files)}))
    if (route ? asked.includes(route) : document.documentElement.dataset.start !== 'home')
      for (const href of files) {
        const kind = href.endsWith('.css') ? { rel: 'preload', as: 'style' } : { rel: 'modulepreload' }
        document.head.append(Object.assign(document.createElement('link'), kind, { crossOrigin: '', href }))
      }
}
`

/** The scripts or styles that stand inside pages, by the hashes that a policy names them with. */
const hashesOf = (tag: 'script' | 'style', pages: string[]) =>
  pages
    .flatMap((page) => [...page.matchAll(new RegExp(`<${tag}>([^]*?)</${tag}>`, 'g'))])
    .map(([, text]) => `'sha256-${createHash('sha256').update(text!).digest('base64')}'`)
    .join(' ')

/**
 * What the pages of a build may load and run, as a content security policy. The words in capitals stand for hosts that
 * only the deployment knows; left as they are, they name none.
 */
const policyFor = (...pages: string[]) =>
  [
    "default-src 'none'",
    `script-src 'self' ${hashesOf('script', pages)}`,
    `style-src-elem 'self' ${hashesOf('style', pages)}`,
    "style-src-attr 'unsafe-inline'",
    "img-src 'self' data: blob: PICTURES MAPTILES",
    "media-src 'self' blob: PICTURES",
    "font-src 'self' data:",
    "connect-src 'self' BACKEND PICTURES",
    'frame-src http: https:',
    "base-uri 'none'",
    "form-action 'none'",
    "object-src 'none'",
    "frame-ancestors 'self'",
  ].join('; ')

/** Lets the host page ask for the first page's record and files while the front-end itself is still on its way. */
export function hostPage(): Plugin {
  let base = '/'
  /** The policy lies beside the build's folder, because a server hands out all that is inside. */
  let policyPath = ''
  /** False where something else is built with these settings, such as the tests' page to compare with. */
  let isBuilt = false
  // "async", so that it waits for nothing else.
  const early = (src: string) => ({ tag: 'script', attrs: { type: 'module', async: true, crossorigin: '', src }, injectTo: 'body' as const })
  return {
    name: 'host-page',
    config: ({ build }) => (build?.lib ? undefined : { build: { rolldownOptions: { output: { codeSplitting: { groups: files() } } } } }),
    configResolved(config) {
      base = config.base
      policyPath = `${resolve(config.root, config.build.outDir)}-policy.txt`
      isBuilt = config.command === 'build' && !config.build.lib && !config.build.rolldownOptions.input
    },
    buildStart() {
      if (isBuilt) this.emitFile({ type: 'chunk', id: EARLY, name: 'early' })
    },
    generateBundle: {
      // Whatever else is put at a file's head must come after it.
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) if (isBuilt && file.type === 'chunk') file.code = `${COMPILE_AHEAD}\n${file.code}`
      },
    },
    writeBundle(_, bundle) {
      const page = bundle['index.html']
      if (isBuilt && page?.type === 'asset') writeFileSync(policyPath, policyFor(String(page.source), readFileSync('public/payment.html', 'utf8')))
    },
    // Whoever tries the build, tests included, tries the policy as well.
    configurePreviewServer({ middlewares }) {
      const policy = existsSync(policyPath) && readFileSync(policyPath, 'utf8')
      middlewares.use((request, response, next) => {
        if (policy && /\/((index|payment)\.html)?(\?|$)/.test(request.url ?? '')) response.setHeader('content-security-policy', policy)
        next()
      })
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle, path }) {
        if (path !== '/index.html') return
        if (!bundle) return [early(EARLY)]
        const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
        /** The file that holds a module, and all that it needs. */
        const filesOf = (source: string) => {
          const files = new Set<string>()
          const add = (name: string) => {
            const chunk = chunks.find(({ fileName }) => fileName === name)
            if (!chunk || files.has(name)) return
            files.add(name)
            chunk.viteMetadata?.importedCss.forEach((sheet) => files.add(sheet))
            chunk.imports.forEach(add)
          }
          add(chunks.find(({ moduleIds }) => moduleIds.some((id) => id.endsWith(source)))!.fileName)
          return [...files]
        }
        const first = filesOf('/core/start/main.ts')
        const table = filesOf('/core/screens/all-files.ts')
        const forAll = table.filter((file) => !first.includes(file))
        const own = (route: string) => filesOf(`${route}.vue`).filter((file) => !first.includes(file) && !forAll.includes(file))
        const needed = [['', forAll] as const, ...[...SENT, ...OFTEN].map((route) => [route, own(route)] as const)]
        const pageFiles = Object.fromEntries(needed.map(([route, files]) => [route, files.map((file) => base + file)]))
        // The style sheet moves to the end of the body, so that the host page's own outlines show without it. The
        // front-end waits for it there, too, and is asked for last: it is the largest file by far, and hosts that send one
        // after the other would otherwise let the first page's record wait for it.
        const sheet = /\s*<link rel="stylesheet"[^>]*href="([^"]+)">/
        const front = /\s*<script type="module"[^>]*src="([^"]+)"><\/script>/
        const tags = [
          early(base + filesOf(EARLY)[0]),
          { tag: 'link', attrs: { rel: 'stylesheet', crossorigin: '', href: sheet.exec(html)![1] }, injectTo: 'body' as const },
          { tag: 'script', attrs: { type: 'module', crossorigin: '', src: front.exec(html)![1] }, injectTo: 'body' as const },
        ]
        const fetching = `<script>${fetchPageFiles(pageFiles)}</script>`
        return { html: html.replace(sheet, '').replace(front, '').replace(/<script src="[^"]*siteinfo/, (found) => `${fetching}\n    ${found}`), tags }
      },
    },
  }
}
