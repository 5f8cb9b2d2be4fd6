import { act, renderHook } from '@testing-library/react-native'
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
  slip().choose({ type: 'limit', amount: '25' })
  slip().toggle(outcome('b'))
  expect(slip()).toMatchObject({ open: true, draftPrices: {}, legPrices: {}, chosen: {} })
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

test('an outcome that is there, or waits for its player, takes the row that is picked on the ladder', () => {
  const row = { ...outcome('a', 0.5), intent: 'limit' as const, takeAmount: 42 }
  slip().toggle(outcome('a', 0.4))
  slip().setDraftPrice('a', 0.4)
  slip().awaitPlayer({})
  slip().select(row)
  expect(slip()).toMatchObject({
    selections: [row],
    draftPrices: { a: 0.4 },
    open: true,
    awaitsPlayer: false,
  })
})

test('an outcome that is picked again once its order has left begins another ticket', () => {
  slip().toggle(outcome('a'))
  const { ticket } = slip()
  slip().choose({ amount: '25' })
  slip().select(outcome('a'))
  expect(slip()).toMatchObject({ ticket, chosen: { amount: '25' } })
  slip().noteOrder('sent')
  slip().select(outcome('a'))
  expect(slip()).toMatchObject({ ticket: ticket + 1, chosen: {}, order: undefined })
})

test('an outcome whose order was refused is picked again with all that was chosen for it', () => {
  const opponent = { player_id: '7', name: 'Ann' }
  slip().toggle(outcome('a'))
  slip().choose({ amount: '25', opponent })
  slip().noteOrder('refused')
  const again = outcome('a')
  slip().toggle(again)
  expect(slip().selections[0]).toBe(again)
  expect(slip()).toMatchObject({ chosen: { amount: '25', opponent }, order: undefined })
})

test.each([undefined, 0, -0.2])('a draft price of %s ends the draft', price => {
  slip().setDraftPrice('a', 0.5)
  slip().setDraftPrice('a', price)
  expect(slip().draftPrices).toEqual({})
})

test('a sale and a buy of the same outcome take each other’s place', () => {
  slip().toggle(outcome('a'))
  expect(slip().has('a')).toBe(true)
  slip().presentSell(outcome('a'))
  expect(slip().selections).toEqual([{ ...outcome('a'), action: 'sell' }])
  expect(slip().has('a')).toBe(false)
  slip().toggle(outcome('a'))
  expect(slip().selections).toEqual([outcome('a')])
})

test.each([
  ['a', []],
  ['b', ['b']],
])(
  'beside a ticket left by another player, a visitor’s pick of %s leaves the next one %j',
  (picked, left) => {
    takeTurn('ann')
    slip().toggle(outcome('a'))
    slip().choose({ opponent: { player_id: '7', name: 'Rex' }, amount: '20' })
    takeTurn(undefined)
    slip().select(outcome(picked))
    takeTurn('ben')
    expect(held()).toEqual(left)
    expect(slip().chosen).toEqual({})
  },
)
