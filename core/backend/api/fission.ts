import { route } from './route'

export const fission = {
  activity: route<
    { activity_id: number | string; invite_user_id?: number | string },
    { activity: { rule_title: string; rule_content: string; [key: string]: unknown } }
  >('fission/activity'),
  order_preview: route('fission/order-preview'),
  order_submit: route('fission/order-submit'),
}
