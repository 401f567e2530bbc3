// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h, nextTick, reactive } from 'vue'
import { $tips, dialogs } from '@/core/base/dialogs'
import AppLoad from './app-load.vue'

test.each([
  ['in the place of the content is not told over it as well', undefined, false],
  ['below what was loaded before is', 'an order', true],
])('a refusal %s', async (_, data, isToasted) => {
  const of = reactive({ data, isLoading: true, hasFailed: false, refusal: '', run() {} })
  const view = mount(AppLoad, { props: { of } })
  $tips.showToast('订单不存在')
  Object.assign(of, { isLoading: false, hasFailed: true, refusal: '订单不存在' })
  await nextTick()
  expect(view.text()).toContain('订单不存在')
  expect(dialogs.toast !== null).toBe(isToasted)
})

test('a record that comes without what the page shows can be loaded again', async () => {
  const whole = { order: { no: 'A1' } }
  const of = reactive({ data: whole, isLoading: false, hasFailed: false, run: () => (of.data = whole) })
  const view = mount(AppLoad, {
    props: { of },
    slots: { default: ({ data }: { data: any }) => h('b', data.order.no) },
    global: { config: { errorHandler() {} } },
  })
  of.data = {} as typeof whole
  await nextTick()
  await view.get('button').trigger('click')
  expect(view.text()).toBe('A1')
})
