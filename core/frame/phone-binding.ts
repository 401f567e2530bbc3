import { ref } from 'vue'
import type { MallSetting } from '@/core/records/mall'
import type { UserInfo } from '@/core/records/user'

/** Once closed, the question for a phone number waits for the next launch. */
const isClosed = ref(false)

export const phoneBinding = {
  isDue: (route: string, { is_mobile_auth }: MallSetting, info: UserInfo | null) =>
    !isClosed.value && is_mobile_auth === 1 && info !== null && !info.mobile && route !== '/pages/binding/binding',
  close: () => void (isClosed.value = true),
}
