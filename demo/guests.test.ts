import { expect, test } from 'vitest'
import { forGuests } from '@/core/backend/api/for-guests'
import { answers, reply, type Session } from './frame'
import './server'

test('guests get answers from the routes that are for them, and from no other', async () => {
  const isOpen = (route: string) => {
    const [group, name] = route.split('/') as [string, string]
    return (forGuests[group] ?? '').split(' ').includes(name)
  }
  const wrong: string[] = []
  const mall = { id: 'guests' }
  for (const route of answers.keys()) {
    const guest: Session = { mall, token: '', inviter: 0, merchantToken: '', host: 'http://localhost', files: new Map() }
    const { code } = (await reply(route, {}, guest)) as { code: number }
    // Some routes refuse missing data before they look who asks, and so tell nothing about guests.
    if (code === 0 ? !isOpen(route) : code < 0 && isOpen(route)) wrong.push(route)
  }
  expect(wrong, 'a route for people who have signed in asks for member(session); one for guests is named in core/backend/api/for-guests.ts').toEqual([])
})
