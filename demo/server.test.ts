import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { handle } from './server'

// On a busy machine the answers take long, and nobody waits for the next question.
const server = createServer({ keepAliveTimeout: 0 }, (request, response) => void handle(request, response))
beforeAll(() => new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve)))
afterAll(() => server.close())

const MB = 1024 * 1024
const post = async (path: string, body: BodyInit, copy = 'main', token = '') => {
  const headers = { cookie: `demo-mall=${copy}`, 'x-access-token': token }
  const reply = await fetch(`http://127.0.0.1:${(server.address() as AddressInfo).port}/${path}`, { method: 'POST', body, headers })
  return (await reply.json()) as { msg: string; data: any }
}

test.each([
  ['api?r=index/status', 1, '请求成功'],
  ['api?r=index/status', 2, '提交的内容不能超过1MB'],
  ['api?r=index/status', 6, '提交的内容不能超过5MB'],
  ['demo-control', 2, '提交的内容不能超过1MB'],
  ['demo-desk', 6, '提交的内容不能超过5MB'],
  ['api?r=upload/file', 6, '没有收到文件'],
  ['api?r=upload/file', 51, '提交的内容不能超过50MB'],
])('%s, sent a text of %i MB, answers in words', async (path, size, msg) => {
  expect(await post(path, new TextEncoder().encode('text='.padEnd(size * MB, '1')))).toMatchObject({ msg })
})

test('a form that is none, or has a great many fields, is not taken apart', async () => {
  const form = new FormData()
  for (let at = 0; at < 1000; at++) form.append(`${at}`, '')
  const broken = new Blob(['x'], { type: 'multipart/form-data; boundary=x' })
  for (const body of [form, '&a'.repeat(1000), broken]) expect(await post('api?r=index/status', body)).toMatchObject({ msg: '提交的内容无法读取' })
})

test('of the copies that anybody can name, those used last stay, and the shared one always', async () => {
  const person = new URLSearchParams({ type: 'username', mobile: '13800000001', password: 'demo1234' })
  const signIn = async (copy: string) => [copy, (await post('api?r=registered/login', person, copy)).data.access_token] as const
  const signedIn = [await signIn('main'), await signIn('used'), await signIn('early')]
  for (let at = 0; at < 300; at++) await post('api?r=', '', at === 150 ? 'used' : `new${at}`)
  const known = await Promise.all(signedIn.map(async ([copy, token]) => (await post('api?r=user/user_info', '', copy, token)).msg))
  expect(known).toEqual(['请求成功', '请求成功', '请先登录'])
})
