import { type ChallengeTarget, useChallengeIntent, useSlip } from '@quorvex/exchange/slip'
import { outcome } from './testing'
import { changeTicket, opponentOf, ticketOf } from './tickets'

const { keepTurn, takeTurn } = jest.requireActual('@quorvex/frame/session/turns')

const slip = () => useSlip.getState()
beforeEach(() => slip().clear())

describe('the opponent on a ticket', () => {
  const [ann, ben] = ['Ann', 'Ben'].map(name => ({ player_id: name, name })) as [
    ChallengeTarget,
    ChallengeTarget,
  ]
  const intent = useChallengeIntent.getState()
  const held = () => slip().selections[0] ?? outcome('none')
  const opponent = () => opponentOf(ticketOf(held()))?.name
  const choose = (chosen: ChallengeTarget | null) =>
    changeTicket(held(), ticket => ({
      ...ticket,
      changes: { ...ticket.changes, opponent: chosen },
    }))
  beforeEach(intent.clear)

  test('is the one whom the player had decided to challenge when they selected the outcome', () => {
    intent.set(ann)
    slip().toggle(outcome('a'))
    intent.set(ben)
    expect(opponent()).toBe('Ann')
    slip().toggle(outcome('b'))
    expect(opponent()).toBe('Ben')
    intent.clear()
    expect(opponent()).toBe('Ben')
    slip().toggle(outcome('c'))
    expect(opponent()).toBeUndefined()
    intent.set(ann)
    slip().select(outcome('c'))
    expect(opponent()).toBe('Ann')
  })

  test('stays the one chosen on the ticket until it closes or the player decides to challenge somebody', () => {
    intent.set(ann)
    slip().toggle(outcome('a'))
    choose(ben)
    slip().select(outcome('a'))
    expect(opponent()).toBe('Ben')
    slip().toggle(outcome('b'))
    expect(opponent()).toBe('Ann')

    intent.clear()
    choose(ben)
    slip().toggle(outcome('c'))
    expect(opponent()).toBe('Ben')
    // This happens when the service accepts a challenge that the player sent earlier.
    intent.clear()
    slip().select(outcome('c'))
    expect(opponent()).toBe('Ben')
    intent.set(ann)
    slip().select(outcome('c'))
    expect(opponent()).toBe('Ann')
    intent.clear()
    choose(ben)
    slip().close()
    expect(opponent()).toBe('Ben')
    slip().toggle(outcome('d'))
    expect(opponent()).toBeUndefined()
  })

  test('is undefined after the player has switched to an ordinary order or a sale', () => {
    intent.set(ann)
    slip().toggle(outcome('a'))
    intent.clear()
    choose(null)
    slip().toggle(outcome('b'))
    expect(opponent()).toBeUndefined()
    intent.set(ann)
    choose(null)
    slip().select(outcome('b'))
    expect(opponent()).toBe('Ann')
    intent.clear()
    choose(ben)
    slip().presentSell(outcome('c'))
    expect(opponent()).toBeUndefined()
    slip().toggle(outcome('d'))
    expect(opponent()).toBeUndefined()
  })

  test.each([
    ['ben', undefined],
    ['ann', 'Cyd'],
  ])('that Ann filled in before her session expired is, once %s signs in, %s', (next, expected) => {
    takeTurn('ann')
    intent.set({ player_id: 'cyd', name: 'Cyd' })
    keepTurn()
    slip().select(outcome('b'))
    takeTurn(next)
    expect(opponent()).toBe(expected)
  })
})
