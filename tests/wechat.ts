import { createHash } from 'node:crypto'
import { visit, type Visit } from './mall'

const userAgents = {
  iphone:
    'Mozilla/5.0 (iPhone; CPU iPhone OS 16_6 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148 MicroMessenger/8.0.43(0x18002b2f) NetType/WIFI Language/zh_CN',
  android:
    'Mozilla/5.0 (Linux; Android 12; M2102J2SC Build/SKQ1; wv) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/111.0.5563.116 Mobile Safari/537.36 MicroMessenger/8.0.43.2480(0x28002B37) NetType/WIFI Language/zh_CN ABI/arm64',
}

/** WeChat's word ("ok", "cancel", "fail"), or a record that comes with "ok"; undefined where it never answers. */
type Answer = string | Record<string, unknown> | undefined

export interface WechatVisit extends Visit {
  /** What the front-end has asked of WeChat, under the names of its bridge; the SDK gives some operations other ones. */
  calls: { name: string; options: any }[]
  /** How WeChat answers an operation; "ok" where nothing is set. */
  answers: Record<string, (options: any) => Answer | Promise<Answer>>
}

/**
 * Somebody who opens the mall inside WeChat, in WeChat mode. Its bridge arrives late and takes only operations that are
 * signed for the right address: on iPhones the one that was loaded, else the one that stands there now. The demo back end
 * plays the sign-in page, which comes back at once with a code in the address.
 */
export async function visitInWechat(phone: keyof typeof userAgents = 'android'): Promise<WechatVisit> {
  const visitor = await visit({ userAgent: userAgents[phone] })
  const { context } = visitor
  const calls: WechatVisit['calls'] = []
  const answers: WechatVisit['answers'] = {
    // This call gets no answer: the SDK would then send a report to WeChat's own server.
    getNetworkType: () => undefined,
  }

  await context.route('**/siteinfo.js', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace('platform: \'mobile\'', 'platform: \'wechat\'') })
  })
  await context.exposeBinding('askWechat', async (_, name: string, options: any, loaded: string, present: string) => {
    const [url] = (phone === 'iphone' ? loaded : present).split('#')
    const signed = `jsapi_ticket=demo&noncestr=${options.verifyNonceStr}&timestamp=${options.verifyTimestamp}&url=${url}`
    if (options.verifySignature !== createHash('sha1').update(signed).digest('hex')) {
      return { err_msg: `${name}:${name === 'preVerifyJSAPI' ? 'fail_invalid signature' : 'permission denied'}` }
    }
    calls.push({ name, options })
    const answer = answers[name] ? await answers[name](options) : 'ok'
    if (answer === undefined) return
    return typeof answer === 'string' ? { err_msg: `${name}:${answer}` } : { err_msg: `${name}:ok`, ...answer }
  })
  await context.addInitScript(() => {
    const page = window as any
    const loaded = location.href
    setTimeout(() => {
      page.WeixinJSBridge = {
        on() {},
        async invoke(name: string, options: object, answer: (result: object) => void) {
          const result = await page.askWechat(name, options, loaded, location.href)
          if (result) answer(result)
        },
      }
      document.dispatchEvent(new Event('WeixinJSBridgeReady'))
    }, 50)
  })
  return { ...visitor, calls, answers }
}
