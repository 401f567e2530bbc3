import type { Route } from '@/core/backend/api'
import { routeText } from '@/core/backend/api/route'

/** One copy of the mall: tests and visitors who ask for a fresh one do not disturb each other. */
export interface Mall {
  id: string
}

/** The copy of all who ask for none of their own. */
export const SHARED = 'main'

type Sent<Value> = Value extends string | undefined ? Value : string

/** What a form carries: numbers and flags arrive as text, records as JSON text. */
export type Received<Data> = Data extends unknown ? { [Key in keyof Data]: Sent<Data[Key]> } : never

export interface Session {
  mall: Mall
  /** What is asked for, such as "cart/add". */
  route?: string
  /** The visitor's token, "" for a guest. */
  token: string
  /** Who invited the visitor, 0 for nobody. */
  inviter: number
  /** Whether the call was posted. A call that only reads must change nothing, whatever it carries. */
  isPost?: boolean
  merchantToken: string
  /** Whether the front-end runs in WeChat mode. */
  isInWechat?: boolean
  /** The host under which the visitor sees the mall, such as "http://localhost:5173". */
  host: string
  /** Uploaded files, by field; only the route for them gets any. */
  files: Map<string, { name: string; type: string; bytes: Uint8Array }>
}

type Answer = (data: any, session: Session) => unknown

export const answers = new Map<string, Answer>()

/** Answers a route. The reply is the envelope's `data`; a refusal is thrown. */
export function serve<Data, Reply>(
  url: Route<Data, Reply>,
  answer: (data: Received<Data>, session: Session) => NoInfer<Reply> | Promise<NoInfer<Reply>>,
) {
  answers.set(routeText(url), answer)
}

export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 1,
    readonly data: unknown = null,
  ) {
    super(message)
  }
}

/** Throws a refusal with a message for the visitor. */
export function refuse(message: string, code = 1, data: unknown = null): never {
  throw new Refusal(message, code, data)
}

type Due = (session: Session) => unknown
const dues: Due[] = []
/**
 * Does what happens by itself when its time has come, before anybody's call is answered: whoever wants the last piece need
 * not wait until somebody else looks at an order that was never paid. It must refuse nothing.
 */
export const whenDue = (due: Due) => void dues.push(due)
const lastLook = keep(() => ({ at: 0 }))

function catchUp(session: Session) {
  const last = lastLook(session)
  if (last.at === thisSecond()) return
  last.at = thisSecond()
  for (const due of dues) due(session)
}

export class Whole {
  constructor(readonly body: object) {}
}

/** What the back end says to a call: the answer, or why there is none. */
export async function reply(route: string, fields: object, session: Session): Promise<object> {
  const answer = answers.get(route)
  if (!answer) return { code: 404, msg: `演示后端没有接口 ${route}`, data: null }
  try {
    catchUp(session)
    const data = await answer(fields, { ...session, route })
    return data instanceof Whole ? data.body : { code: 0, msg: '请求成功', data: data ?? null }
  } catch (error) {
    if (error instanceof Refusal) return { code: error.code, msg: error.message, data: error.data }
    // Records arrive as JSON text; somebody may send anything in their place.
    if (error instanceof SyntaxError) return { code: 1, msg: '提交的内容无法读取', data: null }
    console.error(error)
    return { code: 500, msg: '演示后端出错', data: null, error: String(error) }
  }
}

/** Answers with a body of its own in place of the usual envelope with code 0. */
export const whole = (body: object) => new Whole(body) as never

/** Answers with a message for the visitor. */
export const tell = (msg: string, data: unknown = null) => whole({ code: 0, msg, data })

/** State that each copy of the mall has for itself, made when it is first asked for. */
export function keep<T>(make: (mall: Mall) => T): (at: { mall: Mall }) => T {
  const kept = new WeakMap<Mall, T>()
  return ({ mall }) => {
    if (!kept.has(mall)) kept.set(mall, make(mall))
    return kept.get(mall)!
  }
}

type Identity = (session: Session) => unknown
const identities: Identity[] = []
/** Lets a part of the mall where people sign in say who is asking: the same after a new sign-in. The latest is asked first. */
export const knowBy = (identity: Identity) => void identities.unshift(identity)
/** Who is asking; undefined for a guest. */
export const asker = (session: Session) => identities.map((whose) => whose(session)).find(Boolean)

/** What came of the calls that must happen once, by what was asked for, by whom, and their tokens. */
const done = keep(() => new Map<string, unknown>())

/** Does what a call asks for, and answers what came of it. The same call again, after a lost answer, finds that. */
export function takeOnce<Outcome>(token: string | undefined, session: Session, act: () => Outcome): Outcome {
  if (!token) return act()
  const known = done(session)
  const call = JSON.stringify([session.route, asker(session), token])
  if (!known.has(call)) known.set(call, act())
  return known.get(call) as Outcome
}

/** Answers a route whose calls must count once each: the same one again gets the same answer. */
export function serveOnce<Data extends { token?: string }, Reply>(
  url: Route<Data, Reply>,
  answer: (data: Received<Data>, session: Session) => NoInfer<Reply>,
) {
  serve(url, (data, session) => takeOnce((data as { token?: string }).token, session, () => answer(data, session)))
}

/** Whether one of the texts was searched for. Small letters and capitals are the same; no word finds everything. */
export const isFound = (keyword: string | undefined, ...texts: (string | number | undefined)[]) =>
  texts.join('\n').toLowerCase().includes((keyword ?? '').trim().toLowerCase())

/** Now, as exact as moments are written. Whoever counts down to one that began here finds it over at zero. */
export const thisSecond = () => Math.floor(Date.now() / 1000) * 1000

/** One page of a list, as list replies carry it; `page` counts from 1. */
export function pageOf<T>(list: T[], page: string | undefined, size = 10) {
  const at = Math.max(1, Number(page) || 1)
  return {
    list: list.slice((at - 1) * size, at * size),
    pagination: { total_count: list.length, page_count: Math.ceil(list.length / size), page_size: size, current_page: at },
  }
}

type ExampleQuery = Record<string, string | number>

/** Queries with which pages that need one can be tried, by route. */
const examples = new Map<string, (session: Session) => ExampleQuery>()

/**
 * Gives a page that needs a query an example one; the journey through all pages opens it with that. A query that
 * holds back-end addresses in another form, or names what is on sale at present, is made by a function.
 */
export const example = (route: string, query: ExampleQuery | ((session: Session) => ExampleQuery)) =>
  void examples.set(route, typeof query === 'function' ? query : () => query)

/** All examples; addresses of the back end are written as the visitor's front-end knows them. */
export const examplesFor = (session: Session): Record<string, Record<string, string>> =>
  Object.fromEntries(
    [...examples].map(([route, query]) => [
      route,
      Object.fromEntries(Object.entries(query(session)).map(([key, value]) => [key, atHost(String(value), session.host)])),
    ]),
  )

/** An address of the back end as the visitor's front-end knows it. */
export const atHost = (address: string, host: string) => address.replace(/^http:\/\/localhost(?=\/api\?)/, host)
