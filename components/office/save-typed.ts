import { $request, type Call, type Envelope } from '@/core/backend/request'
import { $tips } from '@/core/device/dialogs'

/**
 * Sends what somebody has typed; a refusal is told and rejects. Where the line fails, the usual dialog would load the
 * page anew, without what was typed. `whenLost` hears that there was no answer: it may have been saved or not.
 */
export async function saveTyped<Data, Reply>(call: Call<Data, Reply>, whenLost?: () => void): Promise<Envelope<Reply>> {
  const reply = await $request({ ...call, quiet: true }).catch((reason) => {
    if (reason instanceof Error) throw reason
  })
  if (reply?.code === 0) return reply
  if (!reply) whenLost?.()
  const told = reply?.msg ?? '没有保存成功，填写的内容还在，请再试一次'
  $tips.showToast({ title: told, duration: reply ? 2000 : 3000 })
  throw told
}
