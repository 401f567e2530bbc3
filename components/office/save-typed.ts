import { $request, type Call, type Envelope } from '@/core/backend/request'
import { $tips } from '@/core/base/dialogs'
import { orLost } from '@/core/use/sending'

interface Failures {
  /** There was no answer: it may have been saved or not. */
  lost?: () => unknown
  /** Somebody else may have changed the record, which can be read again here. */
  refused?: () => unknown
}

/**
 * Sends what somebody has typed; a refusal is told and rejects. Where the line fails, they hear that what they typed is still
 * there.
 */
export async function saveTyped<Data, Reply>(call: Call<Data, Reply, 'post'>, { lost, refused }: Failures = {}): Promise<Envelope<Reply>> {
  const reply = await orLost($request({ ...call, quiet: true }))
  if (reply?.code === 0) return reply
  void (reply ? refused : lost)?.()
  const told = reply?.msg ?? '没有保存成功，填写的内容还在，请再试一次'
  $tips.showToast({ title: told, duration: reply ? 2000 : 3000 })
  throw told
}
