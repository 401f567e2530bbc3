/** What a new member agrees to, and whom to ask for help. */
export interface RegistrationSettings {
  /** Empty when there is no agreement. */
  agreement_name: string
  declare_name: string
  /** Rich text. */
  agreement: string
  declare: string
  /** Customer service: its WeChat id and the picture of its code. */
  list: { name: string; qrcode_url: string }[]
}

/** The proof that somebody holds a phone: the id of the code that was sent, and the code. With the same token it is the same try once more. */
export interface SmsProof {
  validate_code_id: number | string
  sms_captcha: string
  token?: string
}
