import type { Sender } from './call'
import type { Caller, Envelope } from './request'

/**
 * Whoever uses the mall, as far as calls have to know them. `core/store/session.ts` fills this in: what starts the front-end imports
 * it, unit tests included. Without it all calls are a guest's, and the console says so.
 */
export const session = {
  /** In whose name a route is called. */
  sender(_route: string): Sender {
    console.error('Nobody knows who calls: import core/store/session.ts')
    return { token: '', inviter: 0 }
  },
  /** Does what a refusal means for the whole front-end. False leaves it to the caller. */
  refused: (_refusal: Envelope<any>, _route: string, _caller: Caller) => false,
}
