import { computed } from 'vue'
import { $tips } from '@/core/base/dialogs'
import { asset } from '@/core/base/site'
import { useMallConfig } from '@/core/store/mall-config'
import { $user, askWechat } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { isSet } from './user-layout'

/** Brings up to date who is signed in. Where nobody is known for a refusal, the page has no name, and this says why. */
export async function refreshPerson() {
  const user = useUser()
  await user.refresh()
  if (!user.info && user.refusal) $tips.showToast(user.refusal)
}

/** Who stands at the head of the user centre. */
export function usePerson() {
  const user = useUser()
  const mallConfig = useMallConfig()
  return {
    info: computed(() => user.info),
    isLogin: computed(() => $user.isLogin()),
    avatar: computed(() => ($user.isLogin() && user.info?.avatar) || asset('/static/image/user-default-avatar.png')),
    isSuperVip: computed(() => Boolean(user.info?.is_vip_card_user) && isSet(mallConfig.getSetting.is_icon_super_vip)),
    showsLevel: computed(() => isSet(mallConfig.getSetting.is_icon_members_grade)),
    /** Also helps somebody signed in whose info failed to load. */
    signIn: () => void user.askToken().then(refreshPerson, () => {}),
    /** Has WeChat tell name and picture once more. */
    renew: useAction(askWechat),
  }
}
