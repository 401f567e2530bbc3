// @vitest-environment happy-dom
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h } from 'vue'
import OfficeDialog from './office-dialog.vue'

vi.mock('./role', () => ({ useOffice: () => ({ theme: {} }) }))
vi.mock('@/core/ui/app-popup.vue', () => ({ default: { template: '<div><slot /></div>' } }))

it('sends the amount that was confirmed, not what is typed while the record is read once more', async () => {
  const paid: string[] = []
  let answer = () => {}
  const view = mount(OfficeDialog, {
    props: {
      modelValue: true,
      fields: () => ({ amount: '89' }),
      async confirm(typed: { amount: string }) {
        await new Promise<void>((resolve) => (answer = resolve))
        paid.push(typed.amount)
      },
    },
    slots: { default: ({ fields }: any) => h('input', { value: fields.amount, onInput: (event: any) => (fields.amount = event.target.value) }) },
  } as never)
  await view.get('.office-dialog-confirm').trigger('click')
  await view.get('input').setValue('8')
  answer()
  await flushPromises()
  expect(paid).toEqual(['89'])
})
