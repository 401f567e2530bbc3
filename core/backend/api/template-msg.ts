import type { MessageTemplate } from '@/core/records/template-msg'
import { post, route } from './route'

/** Messages that WeChat delivers, for the mall's owner to try. */
export const template_msg = {
  list: route<unknown, { list: MessageTemplate[] }>('template-msg/list'),
  /** Sends a message with example content to whoever asks. */
  send: post<{ id: string }>('template-msg/send'),
}
