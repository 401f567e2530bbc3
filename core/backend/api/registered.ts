import type { RegistrationSettings, SmsProof } from '@/core/records/registration'
import { post, route } from './route'

type Token = { access_token: string }
/** Sent again with the same token it is the same try, and answered alike. A back end may ignore it. */
type Once = { token?: string }
type NewPassword = { new_password: string; again_password: string }

export const registered = {
  /** The WeChat sign-in page that leads back to `url` with a `code`. */
  url: route<{ scope: string; response_type: string; url: string }, { url: string }>('registered/url'),
  login: post<
    Once & (
      | { type: 'wechat'; code: string }
      | { type: 'mobile'; mobile: string; validate_code_id: number | string; captcha: string }
      | { type: 'username'; mobile: string; password: string }
    ),
    Token
  >('registered/login'),
  /** Signs a page's address for the WeChat SDK. */
  weChat: route<{ url: string; refresh: boolean }, { appid: string; timestamp: number; noncestr: string; signature: string }>(
    'registered/weChat',
  ),
  /** The reply is no envelope: it is {url}, the address of the picture. */
  captcha: route<{ refresh: boolean }>('registered/captcha'),
  /** `pic_captcha` is what the picture shows. Nothing else ties the two calls: no cookie travels to another host. */
  sms: post<{ mobile: string; pic_captcha: string }, { validate_code_id: number }>('registered/sms'),
  register_data: route<unknown, RegistrationSettings>('registered/register_data'),
  register: post<{ mobile: string } & SmsProof, Token>('registered/register'),
  password: post<
    | ({ type: 'u_password'; old_password: string } & NewPassword)
    | ({ type: 'u_mobile_password'; mobile: string } & NewPassword & SmsProof)
  >('registered/password'),
  /** Asks anew whether the user follows the mall's official account: 1 when so. */
  update: route<unknown, { subscribe: number }>('registered/update'),
  logout: route('registered/logout'),
  avatar: post<{ avatar: string }>('registered/avatar'),
  nickname: post<{ nickname: string }>('registered/nickname'),
  /** Proves who is there before the phone number changes. */
  authentication: post<Once & (({ type: 'mobile' } & SmsProof) | { type: 'password'; password: string })>('registered/authentication'),
  /** Takes a new phone number from somebody who has just passed `authentication`. */
  verify_phone: post<{ mobile: string } & SmsProof>('registered/verify_phone'),
}
