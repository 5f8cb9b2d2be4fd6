import { useChallengeIntent } from '@quorvex/exchange/orders'
import { act, renderHook } from '@testing-library/react-native'
import { useOpponent } from './useOpponent'

jest.mock('@quorvex/exchange/orders', () =>
  jest.requireActual('@quorvex/exchange/orders/challenges/useChallengeIntent'),
)

test('a ticket that stays open settles anew with each outcome whom it challenges', () => {
  const ticket = renderHook(useOpponent, { initialProps: { order_context_hash: 'a' } })
  const opponent = () => ticket.result.current[0]?.name
  act(() => ticket.result.current[1]({ player_id: '7', name: 'Ann' }))
  expect(opponent()).toBe('Ann')
  ticket.rerender({ order_context_hash: 'b' })
  expect(opponent()).toBeUndefined()

  useChallengeIntent.getState().set({ player_id: '8', name: 'Ben' })
  expect(opponent()).toBeUndefined()
  ticket.rerender({ order_context_hash: 'c' })
  expect(opponent()).toBe('Ben')
  // As a challenge that was sent does.
  act(() => useChallengeIntent.getState().clear())
  ticket.rerender({ order_context_hash: 'd' })
  expect(opponent()).toBeUndefined()
})
