import { route } from './route'

export const registered = {
  /** The WeChat sign-in page that leads back to `url` with a `code`. */
  url: route<{ scope: string; response_type: string; url: string }, { url: string }>('registered/url'),
  login: route<
    { type: 'wechat'; code: string }
    | { type: 'mobile'; mobile: string; validate_code_id: number | string; captcha: string }
    | { type: 'username'; mobile: string; password: string },
    { access_token: string }
  >('registered/login'),
}
