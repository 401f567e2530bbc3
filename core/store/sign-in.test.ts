// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { people, signIn } from '@/demo/account/users'
import { demoMall, inPage } from '@/tests/in-page'
import { $user } from './sign-in'
import { useUser } from './user'

const owner = ({ session }: ReturnType<typeof demoMall>) => signIn(session, people(session).accounts[1]!)

test('what the mall says of somebody who has left the phone meanwhile counts for nobody', async () => {
  const mall = demoMall()
  inPage(() => {})
  const late = useUser().loadInfo()
  $user.loginByToken(owner(mall))
  await expect(late).rejects.toBe('登录状态已改变')
  expect(useUser().info).toBeNull()
  await useUser().loadInfo()
  expect(useUser().info!.nickname).toBe('掌柜')
})

test('whoever is signed out is asked to sign in again; what has waited for that goes on then, or hears that it was given up', async () => {
  const mall = demoMall()
  const { session } = mall
  inPage(() => {})
  people(session).tokens.clear()
  await expect($user.getInfo()).rejects.toBeTruthy()
  expect([$user.isLogin(), useUser().showLoginModal]).toEqual([false, true])
  const asked = $user.getInfo()
  $user.getUserInfoReject('cancel')
  await expect(asked).rejects.toBe('cancel')
  const wanted = $user.getInfo()
  $user.loginByToken(owner(mall))
  expect((await wanted).nickname).toBe('掌柜')
})
