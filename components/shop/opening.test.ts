import { expect, it } from 'vitest'
import { askedShops, openingState, type AskedShops } from './opening'

const shop = (mch_id: number, is_open = 1, auto_open_text = '') => ({ mch_id, name: mch_id ? `店${mch_id}` : '商城', is_open, auto_open_text })

it.each<[string, unknown, AskedShops, [isOpen: number, names: string, text: string] | undefined]>([
  ['the mall alone', [shop(0, 2, '明早九点')], {}, [2, '', '明早九点']],
  ['one shop, whatever the mall does', [shop(0, 2), shop(5)], { mch_id: '5' }, [1, '', '']],
  ['one closed shop of an order closes it', [shop(0), shop(3, 2, '周一')], { mch_list: '[0,3]' }, [2, '店3', '周一']],
  ['closed shops by name, the mall not asked for', [shop(0, 2), shop(10, 2), shop(3, 2, '周一')], { mch_list: '[10,3]' }, [2, '店10、店3', '周一']],
  ['an open order', [shop(0), shop(3)], { mch_list: '[0,3]' }, [1, '', '']],
  ['nothing about the shop', [shop(0)], { mch_id: 5 }, undefined],
  ['no list at all', null, {}, undefined],
])('reads %s', (_, answer, asked, expected) => {
  const state = openingState(answer, asked)
  expect(state && [state.status.is_open, state.names, state.status.auto_open_text]).toEqual(expected)
})

it('asks for one shop before a list', () => {
  expect(askedShops({ mch_id: 5, mch_list: '[0,3]' })).toEqual({ mch_id_list: '[5]' })
  expect(askedShops({})).toEqual({})
})
