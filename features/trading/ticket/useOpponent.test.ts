import { useChallengeIntent } from '@quorvex/exchange/orders'
import type { ChallengeTarget, SlipSelection } from '@quorvex/exchange/slip'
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
const BUYING = { ...BLANK, order_context_hash: 'a' }

const openTicket = (first = BUYING) => {
  const { result, rerender } = renderHook(
    (selection: SlipSelection) => useOpponent(selection, selection === BLANK),
    { initialProps: first },
  )
  return {
    opponent: () => result.current[0]?.name,
    choose: (next: ChallengeTarget) => act(() => result.current[1](next)),
    rerender,
  }
}

beforeEach(() => {
  mockPlayerId = '1'
  stop()
})

test('a ticket is for whom its player set out to challenge, and stays so once that has ended', () => {
  const { opponent } = openTicket()
  act(() => set(ann))
  expect(opponent()).toBe('Ann')
  // The answer to an earlier order makes no public one of the ticket that is open by then.
  act(() => fulfil(useChallengeIntent.getState().setOutAt ?? 0))
  expect(useChallengeIntent.getState().target).toBeNull()
  expect(opponent()).toBe('Ann')
})

test('a challenge that was placed doesn’t end what its player has set out for since', () => {
  act(() => set(ann))
  const first = useChallengeIntent.getState().setOutAt ?? 0
  jest.spyOn(Date, 'now').mockReturnValue(first + 1)
  act(() => set(ben))
  act(() => fulfil(first))
  expect(useChallengeIntent.getState().target).toEqual(ben)
  jest.restoreAllMocks()
})

test('the ticket that waits for an outcome forgets what its player has given up', () => {
  act(() => set(ann))
  const { opponent } = openTicket(BLANK)
  act(stop)
  expect(opponent()).toBeUndefined()
})

test('an opponent chosen in the ticket stays with the next outcome, but not beyond a sale', () => {
  const { opponent, choose, rerender } = openTicket()
  choose(ben)
  rerender({ ...BUYING, order_context_hash: 'b' })
  expect(opponent()).toBe('Ben')
  rerender({ ...BUYING, action: 'sell' })
  expect(opponent()).toBeUndefined()
})

test('a visitor challenges nobody until they are back', () => {
  act(() => set(ann))
  mockPlayerId = undefined
  const { opponent, rerender } = openTicket()
  expect(opponent()).toBeUndefined()
  mockPlayerId = '1'
  rerender(BUYING)
  expect(opponent()).toBe('Ann')
})
