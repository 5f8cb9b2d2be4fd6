/*
 * Checks which opponent a ticket names, given the player's intent to challenge, the choice made on
 * the ticket and the way the outcome was selected. The tests act on the slip and intent stores;
 * `./tickets` subscribes to the slip when it is imported and updates the ticket, which
 * `opponentOf` then reads. The stores outlive a single test, so the slip and the intent are
 * cleared before each one.
 */
import { type ChallengeTarget, useChallengeIntent, useSlip } from '@quorvex/exchange/slip'
import { makeSelection } from './fixtures'
import { changeTicket, opponentOf, ticketOf } from './tickets'

const { keepExpiredSession, updatePlayerSession } = jest.requireActual(
  '@quorvex/frame/session/playerSession',
)

/**
 * Reads the state anew on each call, because an earlier snapshot would still hold the old
 * selections.
 */
const slip = () => useSlip.getState()
beforeEach(() => slip().clear())

describe('the opponent on a ticket', () => {
  const [ann, ben] = ['Ann', 'Ben'].map(name => ({ player_id: name, name })) as [
    ChallengeTarget,
    ChallengeTarget,
  ]
  const intent = useChallengeIntent.getState()
  // With an empty slip, this falls back to an outcome that has no ticket, so `opponent()` gives
  // undefined instead of failing.
  const selected = () => slip().selections[0] ?? makeSelection('none')
  const opponent = () => opponentOf(ticketOf(selected()))?.name
  const chooseOpponent = (chosen: ChallengeTarget | null) =>
    changeTicket(selected(), ticket => ({
      ...ticket,
      changes: { ...ticket.changes, opponent: chosen },
    }))
  beforeEach(intent.clear)

  test('is the one whom the player had decided to challenge when they selected the outcome', () => {
    intent.set(ann)
    slip().toggle(makeSelection('a'))
    // Too late for the first ticket, which copied Ann as its target when the outcome was selected.
    intent.set(ben)
    expect(opponent()).toBe('Ann')
    slip().toggle(makeSelection('b'))
    expect(opponent()).toBe('Ben')
    intent.clear()
    expect(opponent()).toBe('Ben')
    slip().toggle(makeSelection('c'))
    expect(opponent()).toBeUndefined()
    intent.set(ann)
    slip().select(makeSelection('c'))
    expect(opponent()).toBe('Ann')
  })

  test('stays the one chosen on the ticket until it closes or the player decides to challenge somebody', () => {
    intent.set(ann)
    slip().toggle(makeSelection('a'))
    chooseOpponent(ben)
    // Ann is still the target that this ticket already has, so selecting the outcome again is no
    // new decision and Ben stays.
    slip().select(makeSelection('a'))
    expect(opponent()).toBe('Ben')
    slip().toggle(makeSelection('b'))
    expect(opponent()).toBe('Ann')

    intent.clear()
    chooseOpponent(ben)
    // No intent is left, so the choice carries over from the ticket that was open until now.
    slip().toggle(makeSelection('c'))
    expect(opponent()).toBe('Ben')
    // The app also clears the intent when the service accepts a challenge that the player sent earlier. The
    // opponent chosen on this ticket must stay.
    intent.clear()
    slip().select(makeSelection('c'))
    expect(opponent()).toBe('Ben')
    intent.set(ann)
    slip().select(makeSelection('c'))
    expect(opponent()).toBe('Ann')
    intent.clear()
    chooseOpponent(ben)
    slip().close()
    expect(opponent()).toBe('Ben')
    // The slip was closed before this selection, so Ben isn't carried over.
    slip().toggle(makeSelection('d'))
    expect(opponent()).toBeUndefined()
  })

  test('is undefined after the player has switched to an ordinary order or a sale', () => {
    intent.set(ann)
    slip().toggle(makeSelection('a'))
    intent.clear()
    // Null offers the order to everyone, and the next outcome inherits it like a chosen opponent.
    chooseOpponent(null)
    slip().toggle(makeSelection('b'))
    expect(opponent()).toBeUndefined()
    intent.set(ann)
    chooseOpponent(null)
    slip().select(makeSelection('b'))
    expect(opponent()).toBe('Ann')
    intent.clear()
    chooseOpponent(ben)
    // A sale takes neither the intent nor the last ticket's opponent, so it has none to pass on to
    // the next outcome either.
    slip().presentSell(makeSelection('c'))
    expect(opponent()).toBeUndefined()
    slip().toggle(makeSelection('d'))
    expect(opponent()).toBeUndefined()
  })

  test.each([
    ['ben', undefined],
    ['ann', 'Cyd'],
  ])('that Ann filled in before her session expired is, once %s signs in, %s', (next, expected) => {
    updatePlayerSession('ann')
    intent.set({ player_id: 'cyd', name: 'Cyd' })
    // What Ann decided is kept for her own return, and is dropped when Ben signs in instead.
    keepExpiredSession()
    slip().select(makeSelection('b'))
    updatePlayerSession(next)
    expect(opponent()).toBe(expected)
  })
})
