import { useChallengeIntent } from '@quorvex/exchange/orders'
import type { ChallengeTarget, SlipSelection } from '@quorvex/exchange/slip'
import { act, renderHook } from '@testing-library/react-native'
import { BLANK } from './blank'
import { useOpponent } from './useOpponent'

jest.mock('@quorvex/exchange/orders', () =>
  jest.requireActual('@quorvex/exchange/orders/challenges/useChallengeIntent'),
)

const [ann, ben] = ['Ann', 'Ben'].map(name => ({ player_id: name, name })) as [
  ChallengeTarget,
  ChallengeTarget,
]
const { set, clear } = useChallengeIntent.getState()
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

beforeEach(clear)

test('a ticket is for whom its player had set out to challenge when it was opened', () => {
  act(() => set(ann))
  const { opponent } = openTicket()
  act(() => set(ben))
  expect(opponent()).toBe('Ann')
  act(clear)
  expect(opponent()).toBe('Ann')
})

test('the ticket that waits for an outcome follows what its player sets out for, and gives up', () => {
  const { opponent, rerender } = openTicket(BLANK)
  act(() => set(ann))
  expect(opponent()).toBe('Ann')
  act(clear)
  expect(opponent()).toBeUndefined()
  act(() => set(ben))
  rerender(BUYING)
  act(clear)
  expect(opponent()).toBe('Ben')
})

test('an opponent chosen in the ticket stays with the next outcome, but not beyond a sale', () => {
  const { opponent, choose, rerender } = openTicket()
  choose(ben)
  rerender({ ...BUYING, order_context_hash: 'b' })
  expect(opponent()).toBe('Ben')
  rerender({ ...BUYING, action: 'sell' })
  expect(opponent()).toBeUndefined()
})
