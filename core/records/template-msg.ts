/** A kind of message that WeChat delivers once its receiver has agreed. */
export interface MessageTemplate {
  /** The template's id at WeChat. */
  id: string
  name: string
}
