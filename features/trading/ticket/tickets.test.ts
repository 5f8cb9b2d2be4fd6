import { type ChallengeTarget, useChallengeIntent, useSlip } from '@quorvex/exchange/slip'
import { outcome } from './testing'
import { changeTicket, opponentOf, ticketOf } from './tickets'

const { keepTurn, takeTurn } = jest.requireActual('@quorvex/frame/session/turns')

const slip = () => useSlip.getState()
beforeEach(() => slip().clear())

describe('whom the order goes to', () => {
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

  test('is whom the player had set out to challenge when they picked the outcome', () => {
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

  test('is who was chosen in the ticket, until it closes or the player sets out anew', () => {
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

  test('is nobody once the ticket became an ordinary one, or a sale', () => {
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
  ])('is, in the ticket that Ann left for Cyd, for %s: %s', (next, expected) => {
    takeTurn('ann')
    intent.set({ player_id: 'cyd', name: 'Cyd' })
    keepTurn()
    slip().select(outcome('b'))
    takeTurn(next)
    expect(opponent()).toBe(expected)
  })
})
