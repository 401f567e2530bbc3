import { route } from './route'

export const customer = {
  /** Where a customer-service entry opens. */
  url: route<{ id?: string | number }, { url: string }>('customer/url'),
}
