import type { SmsProof } from '@/core/records/registration'
import { post } from './route'

export const phone = {
  /** Sends a code to a number that a signed-in user wants to bind. */
  sms: post<{ mobile: string }, { validate_code_id: number }>('phone/sms'),
  /** Binds a number to an account without one: what the platform authorised, or a number with its code. */
  binding: post<{ token?: string } & ({ encryptedData: string; iv: string; code: string } | ({ mobile: string } & SmsProof))>('phone/binding'),
}
