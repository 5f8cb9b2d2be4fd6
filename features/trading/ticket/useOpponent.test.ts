/*
 * Runs the opponent hook against the real slip and challenge stores, with one rendered hook that
 * follows the first selection. Those stores outlive a test, so both are cleared before each one.
 * Store changes run inside `act`, so that the hook has rendered again before the next expectation.
 */
import {
  type ChallengeTarget,
  type SlipSelection,
  useChallengeIntent,
  useSlip,
} from '@quorvex/exchange/slip'
import { act, renderHook } from '@testing-library/react-native'
import { BLANK } from './blank'
import { useOpponent } from './useOpponent'

const [ann, ben] = ['Ann', 'Ben'].map(name => ({ player_id: name, name })) as [
  ChallengeTarget,
  ChallengeTarget,
]
const { set, clear } = useChallengeIntent.getState()
const slip = useSlip.getState()
const outcome = (order_context_hash: string): SlipSelection => ({ ...BLANK, order_context_hash })

/** The one ticket that there is, for whatever the slip holds. */
const openTicket = () => {
  // The hook needs a selection even while the slip is empty, so `BLANK` fills in.
  const { result } = renderHook(() =>
    useOpponent(useSlip(({ selections }) => selections[0]) ?? BLANK),
  )
  return {
    opponent: () => result.current[0]?.name,
    choose: (next: ChallengeTarget | undefined) => act(() => result.current[1](next)),
    pick: (hash: string) => act(() => slip.toggle(outcome(hash))),
  }
}

beforeEach(() => {
  clear()
  slip.clear()
})

test('each outcome is for whom its player had set out to challenge when it was picked', () => {
  const { opponent, pick } = openTicket()
  act(() => set(ann))
  pick('a')
  expect(opponent()).toBe('Ann')
  // The hook reads the opponent from the selection, so a later change of intent leaves a picked
  // outcome alone.
  act(() => set(ben))
  expect(opponent()).toBe('Ann')
  pick('b')
  expect(opponent()).toBe('Ben')
  act(clear)
  expect(opponent()).toBe('Ben')
  pick('c')
  expect(opponent()).toBeUndefined()
})

test('a price of the ladder, picked for somebody, is for them, though its outcome was there', () => {
  const { opponent, pick } = openTicket()
  pick('a')
  act(() => set(ann))
  // The hook compares selections by identity, not by hash, so picking the same outcome again
  // counts as a new pick.
  act(() => slip.select(outcome('a')))
  expect(opponent()).toBe('Ann')
})

test('who was chosen in the ticket stays with the next outcome, but not beyond a sale', () => {
  const { opponent, choose, pick } = openTicket()
  pick('a')
  choose(ben)
  pick('b')
  expect(opponent()).toBe('Ben')
  act(() => set(ann))
  pick('c')
  expect(opponent()).toBe('Ann')
  choose(ben)
  act(clear)
  // A sale resets `isChosen` in the hook, so Ben can't carry over to 'e'.
  act(() => slip.presentSell(outcome('d')))
  pick('e')
  expect(opponent()).toBeUndefined()
})
