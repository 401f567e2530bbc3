import { expect, it } from 'vitest'
import { pause } from '@/core/base/pause'
import { useLineNumbers } from './line-numbers'

it('reads lines again whose number has changed meanwhile', async () => {
  const line = { id: 1, num: 2 }
  let stored = line.num
  const { change, read } = useLineNumbers(async ({ num }) => {
    await pause(5)
    stored = num
  }, () => {})
  async function load() {
    const num = stored
    await pause(2)
    return num
  }
  const overtaken = read(load)
  void change(line, 3)
  void change(line, 4)
  expect(await overtaken).toBe(4)
  void change(line, 5)
  expect(await read(load)).toBe(5)
})
