import { act, renderHook } from '@testing-library/react-native'
import { type SlipSelection, useSlip, useSlipIsOpen } from './useSlip'

const { keepTurn, takeTurn } = jest.requireActual('@quorvex/frame/session/turns')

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
  ['a', 'ben', []],
  ['b', 'ben', []],
  ['b', 'ann', ['b']],
])(
  'beside a ticket that Ann left as her session ran out, a visitor’s pick of %s leaves %s the outcomes %j',
  (picked, next, left) => {
    takeTurn('ann')
    slip().toggle(outcome('a'))
    keepTurn()
    slip().select(outcome(picked))
    takeTurn(next)
    expect(held()).toEqual(left)
  },
)
