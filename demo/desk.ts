/*
 * Serves the back room at `/demo-desk`: a form for each registered section, followed by links to
 * the pages in the page table. Modules register sections through `desk`, and these are shared by
 * all sessions, while `draw` and `act` receive the session of the request. A posted form names its
 * section in a hidden field; that section's `act` runs, and its result travels through a redirect
 * back to the page as a note.
 */
import { pageTable } from '@/core/screens/table'
import { examplesFor, Refusal, type Session } from './frame'
import { paint } from './media'

/** Writes a value as text into a page or a drawing. */
export const safe = (value: unknown) =>
  String(value).replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`)

interface Section {
  draw: (session: Session) => string
  act?: (form: Record<string, string>, session: Session) => unknown
}
/**
 * Keyed by title and drawn in order of insertion. Registering a title again replaces the section
 * but keeps its place.
 */
const sections = new Map<string, Section>()

/**
 * Adds a section to the back room, "/demo-desk". Its HTML stands in a form, so that
 * `<button name="ship" value="5">发货</button>` calls `act` with {ship: "5"} and whatever fields stand beside it.
 */
export const desk = (title: string, draw: Section['draw'], act?: Section['act']) => void sections.set(title, { draw, act })

function pageList(session: Session): string {
  const examples = examplesFor(session)
  const groups = new Map<string, string[]>()
  for (const [route, { title }] of [...pageTable].sort(([one], [other]) => one.localeCompare(other))) {
    const query = new URLSearchParams(examples[route])
    // URLSearchParams writes a blank as `+`, which is changed to `%20` here; a real plus is
    // already `%2B` and stays intact. A route without an example gets no query.
    const address = `/?#${route}${query.size ? `?${query.toString().replaceAll('+', '%20')}` : ''}`
    // A plugin is grouped by its own name: `/plugins/exchange/gift/gift` falls under
    // `plugins/exchange`, while a route under `/pages/` falls under `pages`.
    const [, room, group] = route.split('/')
    const name = room === 'plugins' ? `plugins/${group}` : room
    groups.set(name, [...(groups.get(name) ?? []), `<li><a href="${safe(address)}">${safe(title || '（无标题）')}</a> <code>${route}</code>`])
  }
  return [...groups]
    .map(([name, lines]) => `<details${name === 'pages' ? ' open' : ''}><summary>${name} <small>${lines.length}</small></summary><ul>${lines.join('')}</ul></details>`)
    .join('')
}

const deskStyles = `
:root { color-scheme: light dark; font: 15px/1.6 system-ui, sans-serif }
body { max-width: 46rem; margin: 0 auto; padding: 1rem 1rem 4rem }
h1 { font-size: 1.4rem } h2 { margin: 2rem 0 .5rem; font-size: 1.1rem }
table { border-collapse: collapse } td { padding: .3rem 1.2rem .3rem 0; border-bottom: 1px solid #8884 }
ul { margin: .3rem 0; padding-left: 1.2rem } summary { padding: .3rem 0; cursor: pointer } small, code { color: #888; font-size: .8rem }
button { padding: .2rem .8rem } [role=status] { padding: .5rem 1rem; border-radius: .5rem; background: #2a82 }`

function drawDesk(session: Session, note: string): string {
  // What `draw` returns is inserted as HTML, so a section has to pass its own values through
  // `safe`.
  const own = [...sections].map(
    ([title, { draw }]) =>
      `<h2>${safe(title)}</h2><form method="post"><input type="hidden" name="section" value="${safe(title)}">${draw(session)}</form>`,
  )
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<link rel="icon" href="/static/image/logo.png"><title>演示后台</title><style>${deskStyles}</style><h1>演示后台</h1>
${note && `<p role="status">${safe(note)}</p>`}${own.join('')}<h2>全部页面</h2>${pageList(session)}</html>`
}

paint(async (url, response, session, form) => {
  if (url.pathname !== '/demo-desk') return false
  let note = ''
  if (form) {
    try {
      // `act` may be asynchronous. When it returns null or undefined, the note reads 已完成.
      note = String((await sections.get(form.section)?.act?.(form, session)) ?? '已完成')
    } catch (error) {
      // Only a Refusal carries words for the reader; any other error is thrown on.
      if (!(error instanceof Refusal)) throw error
      note = error.message
    }
    // The answer to a posted form is a fresh page, so that reloading it repeats nothing.
    response.writeHead(303, { location: `/demo-desk?note=${encodeURIComponent(note)}` }).end()
    return true
  }
  response.setHeader('content-type', 'text/html; charset=utf-8')
  response.end(drawDesk(session, url.searchParams.get('note') ?? ''))
  return true
})
