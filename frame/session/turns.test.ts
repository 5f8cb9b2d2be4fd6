/*
 * Checks when a turn ends and empties its stores: at a sign-out or a change of player, but not
 * while a player whose session ran out is away. The owner, the turn number and the stores are
 * module state that outlives a test, so the tests compare turns with one another, not with fixed
 * numbers.
 */
import { createStore } from 'zustand'
import { endsWithTurn, isTurnOf, keepTurn, takeTurn } from './turns'

const [ANN, BOB] = ['ann', 'bob']
const [SIGNED_OUT, RAN_OUT] = [undefined, 'ran out']

function come(next: string | undefined) {
  // Without this first, the missing id below would count as a sign-out and end the turn.
  if (next === RAN_OUT) keepTurn()
  return takeTurn(next === RAN_OUT ? undefined : next)
}

test.each<[string, (string | undefined)[], ends: boolean]>([
  ['ends as its player signs out', [ANN, SIGNED_OUT], true],
  ['waits for a player whose session ran out', [ANN, RAN_OUT], false],
  ['waits also while they fail to sign in', [ANN, RAN_OUT, SIGNED_OUT, ANN], false],
  ['ends when another player signs in', [ANN, RAN_OUT, BOB], true],
  ['ends when another player takes over at once', [ANN, BOB], true],
  ['stays with the visitor who signs in', [SIGNED_OUT, BOB], false],
  ['ends with the visitor who signed in', [SIGNED_OUT, ANN, RAN_OUT, BOB], true],
])('what was begun %s', (_promise, [first, ...next], ends) => {
  const store = createStore(() => ({ text: '' }))
  endsWithTurn(store)
  takeTurn(undefined)
  const before = takeTurn(first)
  store.setState({ text: 'begun' })
  for (const each of next) come(each)
  // Asking again for whoever came last changes nothing, so this reads the turn as it stands.
  expect(takeTurn(next.at(-1) === RAN_OUT ? undefined : next.at(-1)) !== before).toBe(ends)
  expect(store.getState().text).toBe(ends ? '' : 'begun')
})

test('who comes after a player who has signed out keeps what they began before they signed in', () => {
  const store = createStore(() => ({ text: '' }))
  endsWithTurn(store)
  takeTurn(ANN)
  store.setState({ text: 'Ann’s' })
  // Nobody owns this visit, so Bob can take it over below without a new turn.
  const visit = takeTurn(SIGNED_OUT)
  expect([store.getState().text, isTurnOf(ANN)]).toEqual(['', false])
  store.setState({ text: 'Bob’s' })
  expect(takeTurn(BOB)).toBe(visit)
  expect(store.getState().text).toBe('Bob’s')
})
