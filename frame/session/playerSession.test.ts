/*
 * Checks when a player session ends, both by its number and by a registered store's return to its
 * initial state. The module's variables outlive each test, so numbers are compared with each other
 * and not with fixed values.
 */
import { createStore } from 'zustand'
import {
  isPlayerSessionOf,
  keepExpiredSession,
  resetWithPlayerSession,
  updatePlayerSession,
} from './playerSession'

const [ANN, BOB] = ['ann', 'bob']
const [SIGNED_OUT, RAN_OUT] = [undefined, 'ran out']

function signInAs(next: string | undefined) {
  // The mark must come first, or the update without a player would end the session.
  if (next === RAN_OUT) keepExpiredSession()
  return updatePlayerSession(next === RAN_OUT ? undefined : next)
}

// Each row lists the first player and then the steps that follow. In the third, the mark stays
// through `SIGNED_OUT`, so Ann's return finds her session unchanged.
test.each<[string, (string | undefined)[], ends: boolean]>([
  ['is reset when its player signs out', [ANN, SIGNED_OUT], true],
  ['is kept when its player’s session expires', [ANN, RAN_OUT], false],
  [
    'is kept when its player signs in again at the second attempt after the session has expired',
    [ANN, RAN_OUT, SIGNED_OUT, ANN],
    false,
  ],
  [
    'is reset when another player signs in after the session has expired',
    [ANN, RAN_OUT, BOB],
    true,
  ],
  ['is reset when another player replaces its player directly', [ANN, BOB], true],
  ['is kept when a visitor signs in', [SIGNED_OUT, BOB], false],
  [
    'is reset when another player follows a visitor who had signed in',
    [SIGNED_OUT, ANN, RAN_OUT, BOB],
    true,
  ],
])('the state of a store %s', (_promise, [first, ...next], ends) => {
  const store = createStore(() => ({ text: '' }))
  resetWithPlayerSession(store)
  updatePlayerSession(undefined)
  const before = updatePlayerSession(first)
  store.setState({ text: 'begun' })
  for (const each of next) signInAs(each)
  // Repeating the last step changes nothing, so it just reads the current number.
  expect(updatePlayerSession(next.at(-1) === RAN_OUT ? undefined : next.at(-1)) !== before).toBe(
    ends,
  )
  expect(store.getState().text).toBe(ends ? '' : 'begun')
})

test('a visitor who signs in after another player’s sign-out keeps the state from before the sign-in', () => {
  const store = createStore(() => ({ text: '' }))
  resetWithPlayerSession(store)
  updatePlayerSession(ANN)
  store.setState({ text: 'Ann’s' })
  const visit = updatePlayerSession(SIGNED_OUT)
  expect([store.getState().text, isPlayerSessionOf(ANN)]).toEqual(['', false])
  store.setState({ text: 'Bob’s' })
  // The sign-out already raised the number; Bob follows a visitor, so it stays.
  expect(updatePlayerSession(BOB)).toBe(visit)
  expect(store.getState().text).toBe('Bob’s')
})
