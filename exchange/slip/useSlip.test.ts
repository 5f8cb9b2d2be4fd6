import { act, renderHook } from '@testing-library/react-native'
import type { ChallengeTarget } from './terms'
import { useChallengeIntent } from './useChallengeIntent'
import { type SlipSelection, useSlip, useSlipIsOpen } from './useSlip'

const { takeTurn } = jest.requireActual('@quorvex/frame/session/turns')

const outcome = (order_context_hash: string, price = 0.4): SlipSelection => ({
  order_context_hash,
  price,
  title: 'Comets',
  marketDescription: 'Moneyline',
  contestTitle: 'Comets @ Owls',
  side: 'away',
  available: 20,
  liquid: true,
})

const slip = () => useSlip.getState()
const held = () => slip().selections.map(selection => selection.order_context_hash)

beforeEach(() => act(() => slip().clear()))

test('another outcome takes the place of the first, with what was drafted for it', () => {
  slip().toggle(outcome('a'))
  slip().setDraftPrice('a', 0.35)
  slip().setLegPrice('a', 0.3)
  slip().toggle(outcome('b'))
  expect(slip()).toMatchObject({ open: true, draftPrices: {}, legPrices: {} })
  expect(held()).toEqual(['b'])
})

test('a second tap takes the outcome out, and then nobody is busy with the slip', () => {
  const { result: isOpen } = renderHook(useSlipIsOpen)
  act(() => slip().toggle(outcome('a')))
  expect(isOpen.current).toBe(true)
  act(() => slip().toggle(outcome('a')))
  expect(held()).toEqual([])
  expect(isOpen.current).toBe(false)
})

test('an outcome that is there stays as it is when a row of the ladder is picked', () => {
  const picked = outcome('a', 0.4)
  slip().toggle(picked)
  slip().setDraftPrice('a', 0.4)
  slip().close()
  slip().select({ ...outcome('a', 0.5), intent: 'limit', takeAmount: 42 })
  expect(slip()).toMatchObject({ selections: [picked], draftPrices: { a: 0.4 }, open: false })
})

describe('whom the order goes to', () => {
  const [ann, ben] = ['Ann', 'Ben'].map(name => ({ player_id: name, name })) as [
    ChallengeTarget,
    ChallengeTarget,
  ]
  const intent = useChallengeIntent.getState()
  const opponent = () => slip().opponent?.name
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
    slip().challenge(ben)
    slip().select(outcome('a'))
    expect(opponent()).toBe('Ben')
    slip().toggle(outcome('b'))
    expect(opponent()).toBe('Ann')

    intent.clear()
    slip().challenge(ben)
    slip().toggle(outcome('c'))
    expect(opponent()).toBe('Ben')
    // A challenge that was placed before is answered.
    intent.clear()
    slip().select(outcome('c'))
    expect(opponent()).toBe('Ben')
    intent.set(ann)
    slip().select(outcome('c'))
    expect(opponent()).toBe('Ann')
    intent.clear()
    slip().challenge(ben)
    slip().close()
    expect(opponent()).toBe('Ben')
    slip().toggle(outcome('d'))
    expect(opponent()).toBeUndefined()
  })

  test('is nobody once the ticket became an ordinary one, or a sale', () => {
    intent.set(ann)
    slip().toggle(outcome('a'))
    intent.clear()
    slip().challenge(undefined)
    slip().toggle(outcome('b'))
    expect(opponent()).toBeUndefined()
    intent.set(ann)
    slip().challenge(undefined)
    slip().select(outcome('b'))
    expect(opponent()).toBe('Ann')
    intent.clear()
    slip().challenge(ben)
    slip().presentSell(outcome('c'))
    expect(opponent()).toBeUndefined()
    slip().toggle(outcome('d'))
    expect(opponent()).toBeUndefined()
  })
})

test.each([undefined, 0, -0.2])('a draft price of %s ends the draft', price => {
  slip().setDraftPrice('a', 0.5)
  slip().setDraftPrice('a', price)
  expect(slip().draftPrices).toEqual({})
})

test('a sale takes the place of a buy, and a tap on its outcome takes it out', () => {
  slip().toggle(outcome('a'))
  expect(slip().has('a')).toBe(true)
  slip().presentSell(outcome('a'))
  expect(slip().selections).toEqual([{ ...outcome('a'), action: 'sell' }])
  expect(slip().has('a')).toBe(false)
  slip().toggle(outcome('a'))
  expect(held()).toEqual([])
})

test.each([
  ['a', 'ben', [], undefined],
  ['b', 'ben', ['b'], undefined],
  ['b', 'ann', ['b'], 'Cyd'],
])(
  'beside a ticket that Ann left for Cyd, a visitor’s pick of %s leaves %s the outcomes %j for %s',
  (picked, next, left, opponent) => {
    takeTurn('ann')
    useChallengeIntent.getState().set({ player_id: 'cyd', name: 'Cyd' })
    slip().toggle(outcome('a'))
    takeTurn(undefined)
    slip().select(outcome(picked))
    takeTurn(next)
    expect(held()).toEqual(left)
    expect(slip().opponent?.name).toBe(opponent)
  },
)
