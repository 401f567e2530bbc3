/*
 * Checks that `checkoutSignOf` names a way to buy only when both routes equal those of one kind.
 */
import { expect, it } from 'vitest'
import { $api } from '.'
import { checkoutKinds, checkoutSignOf } from './checkouts'

it('knows a way to buy by its pair of routes', () => {
  const { preview, submit } = checkoutKinds.exchange
  expect(checkoutSignOf({ preview_url: $api.exchange.exchange_preview, submit_url: $api.exchange.exchange_submit })).toBe('exchange')
  expect(checkoutSignOf({})).toBe('plain')
  // Mixed, swapped, extended, foreign and half-missing pairs: each must give undefined, not fall
  // back to "plain".
  for (const [preview_url, submit_url] of [[preview, checkoutKinds.plain.submit], [submit, preview], [`${preview}&x=1`, submit], ['https://elsewhere/api&r=order/preview', submit], [preview, undefined]]) {
    expect(checkoutSignOf({ preview_url, submit_url })).toBeUndefined()
  }
})
