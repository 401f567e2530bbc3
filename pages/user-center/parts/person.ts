import { computed } from 'vue'
import { asset } from '@/core/base/site'
import { useMallConfig } from '@/core/store/mall-config'
import { $user, askWechat } from '@/core/store/sign-in'
import { useUser } from '@/core/store/user'
import { useAction } from '@/core/use/action'
import { isSet } from './user-layout'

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
    signIn: () => void user.askToken().then(user.loadInfo).catch(() => {}),
    /** Has WeChat tell name and picture once more. */
    renew: useAction(askWechat),
  }
}
