import { useChallengeIntent } from '@quorvex/exchange/orders'
import { type ChallengeTarget as Target, useSlip } from '@quorvex/exchange/slip'
import { act, renderHook } from '@testing-library/react-native'
import { BLANK } from './blank'
import { useOpponent } from './useOpponent'

jest.mock('@quorvex/exchange/orders', () =>
  jest.requireActual('@quorvex/exchange/orders/challenges/useChallengeIntent'),
)

const openTicket = () => renderHook(useOpponent).result
const pick = (order_context_hash: string) =>
  act(() => useSlip.getState().toggle({ ...BLANK, order_context_hash }))

test('a ticket settles anew with each outcome whom it challenges, and keeps to that when it returns', () => {
  pick('a')
  const ticket = openTicket()
  const opponent = () => ticket.current[0]?.name
  act(() => ticket.current[1]({ player_id: '7', name: 'Ann' }))
  expect(opponent()).toBe('Ann')
  expect(openTicket().current[0]?.name).toBe('Ann')
  pick('b')
  expect(opponent()).toBeUndefined()

  act(() => useChallengeIntent.getState().set({ player_id: '8', name: 'Ben' }))
  expect(opponent()).toBe('Ben')
  pick('c')
  expect(opponent()).toBe('Ben')
  act(() => ticket.current[1](undefined))
  expect(openTicket().current[0]).toBeUndefined()
  // As a challenge that was sent does.
  act(() => useChallengeIntent.getState().clear())
  pick('d')
  expect(opponent()).toBeUndefined()
})

test('who stops challenging a player does so in the open ticket too, unless it is for another one', () => {
  const [ann, ben] = ['Ann', 'Ben'].map(name => ({ player_id: name, name })) as [Target, Target]
  const { set, stop } = useChallengeIntent.getState()
  act(() => set(ann))
  pick('e')
  const ticket = openTicket()
  expect(ticket.current[0]).toEqual(ann)
  act(stop)
  expect(ticket.current[0]).toBeUndefined()

  act(() => set(ann))
  act(() => ticket.current[1](ben))
  act(stop)
  expect(ticket.current[0]).toEqual(ben)
})

test('whoever uses the device after a session has ended challenges nobody for its player', () => {
  act(() => useChallengeIntent.getState().set({ player_id: '7', name: 'Ann' }, '1'))
  pick('f')
  expect(openTicket().current[0]).toBeUndefined()
})
