import { useChallengeIntent } from '@quorvex/exchange/orders'
import { type ChallengeTarget, useSlip } from '@quorvex/exchange/slip'
import { act, renderHook } from '@testing-library/react-native'
import { BLANK } from './blank'
import { useOpponent } from './useOpponent'

let mockPlayerId: string | undefined
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ playerId: mockPlayerId }),
}))
jest.mock('@quorvex/exchange/orders', () =>
  jest.requireActual('@quorvex/exchange/orders/challenges/useChallengeIntent'),
)

const [ann, ben] = ['Ann', 'Ben'].map(name => ({ player_id: name, name })) as [
  ChallengeTarget,
  ChallengeTarget,
]
const { set, stop, fulfil } = useChallengeIntent.getState()
const pick = (order_context_hash: string) =>
  act(() => useSlip.getState().select({ ...BLANK, order_context_hash }))

const openTicket = () => {
  const { result, rerender } = renderHook(useOpponent)
  return {
    opponent: () => result.current[0]?.name,
    choose: (next: ChallengeTarget) => act(() => result.current[1](next)),
    rerender,
  }
}

beforeEach(() => {
  mockPlayerId = '1'
  stop()
  useSlip.getState().clear()
})

test('each ticket is for whom its player set out to challenge, until a challenge to them was placed', () => {
  pick('a')
  const { opponent, choose } = openTicket()
  act(() => set(ann))
  expect(opponent()).toBe('Ann')
  pick('b')
  choose(ben)
  expect(opponent()).toBe('Ben')
  pick('c')
  expect(opponent()).toBe('Ann')

  // The answer to an earlier one makes no public order of the ticket that is open by then.
  const first = useChallengeIntent.getState().setOutAt ?? 0
  act(() => fulfil(first))
  expect(opponent()).toBe('Ann')
  pick('d')
  expect(opponent()).toBeUndefined()

  // Nor does it end what its player has set out for since.
  jest.spyOn(Date, 'now').mockReturnValue(first + 1)
  act(() => set(ann))
  act(() => fulfil(first))
  expect(opponent()).toBe('Ann')
})

test('who stops challenging a player does so in the open ticket too, unless it is for another one', () => {
  pick('a')
  const { opponent, choose } = openTicket()
  act(() => set(ann))
  act(stop)
  expect(opponent()).toBeUndefined()
  act(() => set(ann))
  choose(ben)
  act(stop)
  expect(opponent()).toBe('Ben')
})

test('a visitor challenges nobody, and the ticket they began is a challenge once its player is back', () => {
  act(() => set(ann))
  mockPlayerId = undefined
  pick('a')
  const { opponent, rerender } = openTicket()
  expect(opponent()).toBeUndefined()
  act(() => useSlip.getState().awaitPlayer({}))
  mockPlayerId = '1'
  rerender({})
  expect(opponent()).toBe('Ann')
})
