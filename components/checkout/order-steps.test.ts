import { expect, test } from 'vitest'
import { afterFailure, nextStep, type Known, type OwnOrder, type PageOrders, type Tap } from './order-steps'

const sent: OwnOrder = { purchase: 'tea', token: 't' }
const lost: OwnOrder = { ...sent, isLost: true }
const lookedFor: OwnOrder = { ...lost, isSeen: true }
const placed: OwnOrder = { ...sent, receipt: { pay_id: 1, payment_order_union_id: 1 } }
const repeatable = { isRepeatable: true, isSame: () => true }

test.each<[string, Known, Tap, ReturnType<typeof nextStep>]>([
  ['nothing was ordered yet', {}, { shown: 'open' }, 'send'],
  ['an answer was lost, and the order may exist', { order: lost }, { shown: 'lost' }, 'toOrders'],
  ['so, too, where asking again finds the same order', { order: lost }, { shown: 'lost', ...repeatable }, 'send'],
  ['somebody has looked for it in the list', { order: lookedFor }, { shown: 'open' }, 'send'],
  ['it was refused since', {}, { shown: 'open', refusals: 1 }, 'send'],
  ['it was refused once more', {}, { shown: 'open', refusals: 2 }, 'askInDoubt'],
  ['an order waits to be paid', { order: placed, state: 'placed' }, { shown: 'placed' }, 'toOrders'],
  ['so, too, where nobody can be asked', { order: placed }, { shown: 'placed' }, 'toOrders'],
  ['it waits where the tap can have it paid', { order: placed, state: 'placed' }, { shown: 'placed', ...repeatable }, 'pay'],
  ['something else is bought there by now', { order: placed, state: 'placed' }, { shown: 'placed', isRepeatable: true, isSame: () => false }, 'send'],
  ['it was made on another page, and the button did not say so', { order: placed, state: 'placed', isFound: true }, { shown: 'open' }, 'tellChange'],
  ['the page\'s own order was paid', { order: placed, state: 'paid' }, { shown: 'placed' }, 'tellPaid'],
  ['another page\'s order was paid', { order: placed, state: 'paid', isFound: true }, { shown: 'open' }, 'askForAnother'],
  ['so, too, where this page had told that it waits', { order: { ...placed, isPaid: true }, state: 'paid' }, { shown: 'open' }, 'askForAnother'],
  ['another page\'s order may have been paid', { order: placed, isFound: true }, { shown: 'open' }, 'tellOffline'],
  ['an order was cancelled', { order: placed, state: 'cancelled' }, { shown: 'placed' }, 'tellCancelled'],
])('what a tap does where %s', (_, known, tap, step) => expect(nextStep(known, tap)).toBe(step))

test.each<[string, Parameters<typeof afterFailure>[0], PageOrders, PageOrders]>([
  ['lost', 'lost', {}, { own: lost }],
  ['refused', 'refused', {}, {}],
  ['refused, after an answer was lost', 'refused', { own: lost }, { own: lost }],
  ['refused, after somebody had looked for it in the list', 'refused', { own: lookedFor }, { tried: { ...lookedFor, refusals: 1 } }],
  ['refused once more', 'refused', { tried: { ...lookedFor, refusals: 1 } }, { tried: { ...lookedFor, refusals: 2 } }],
  ['turned away, since too many came at once', 'busy', {}, { tried: sent }],
  ['turned away, after an answer was lost', 'busy', { own: lost }, { own: lost }],
  ['turned away once more', 'busy', { tried: lookedFor }, { tried: lookedFor }],
])('what is known of an order that was %s', (_, failure, before, after) => expect(afterFailure(failure, sent, before)).toEqual(after))
