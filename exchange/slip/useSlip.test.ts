/*
 * Checks the rules of the slip's store: it holds one outcome at a time, drops draft prices with
 * the outcome they belong to, and treats buying and selling the same outcome differently. Most
 * tests call the store's actions directly and read its state afterwards. The last one also drives
 * the player's session, to check whose picks survive a change of player.
 */
import { act, renderHook } from '@testing-library/react-native'
import { type SlipSelection, useIsSlipOpen, useSlip } from './useSlip'

const { keepExpiredSession, updatePlayerSession } = jest.requireActual(
  '@quorvex/frame/session/playerSession',
)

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

/**
 * Reads the state anew on each call, because a state object kept from before an action wouldn't
 * show its changes.
 */
const slip = () => useSlip.getState()
const selectedHashes = () => slip().selections.map(selection => selection.order_context_hash)

// The tests share one store, so each must start with an empty slip.
beforeEach(() => act(() => slip().clear()))

test('selecting another outcome replaces the first one and its draft prices', () => {
  slip().toggle(outcome('a'))
  slip().setDraftPrice('a', 0.35)
  slip().setLegPrice('a', 0.3)
  slip().toggle(outcome('b'))
  expect(slip()).toMatchObject({ open: true, draftPrices: {}, legPrices: {} })
  expect(selectedHashes()).toEqual(['b'])
})

test('a second tap on an outcome removes it, and the slip then counts as closed', () => {
  const { result: isOpen } = renderHook(useIsSlipOpen)
  // `act` lets the rendered hook update before `isOpen` is read.
  act(() => slip().toggle(outcome('a')))
  expect(isOpen.current).toBe(true)
  act(() => slip().toggle(outcome('a')))
  expect(selectedHashes()).toEqual([])
  expect(isOpen.current).toBe(false)
})

test('picking a price in the order book doesn’t change an outcome that is already selected', () => {
  const picked = outcome('a', 0.4)
  slip().toggle(picked)
  slip().setDraftPrice('a', 0.4)
  slip().close()
  // The same outcome comes with another price and an intent, but the slip keeps the object picked
  // at 0.4, and stays closed.
  slip().select({ ...outcome('a', 0.5), intent: 'limit', takeAmount: 42 })
  expect(slip()).toMatchObject({ selections: [picked], draftPrices: { a: 0.4 }, open: false })
})

test.each([undefined, 0, -0.2])('a draft price of %s removes the draft', price => {
  slip().setDraftPrice('a', 0.5)
  slip().setDraftPrice('a', price)
  expect(slip().draftPrices).toEqual({})
})

test('selling an outcome replaces buying it, and a tap on the outcome removes the sale', () => {
  slip().toggle(outcome('a'))
  expect(slip().has('a')).toBe(true)
  slip().presentSell(outcome('a'))
  expect(slip().selections).toEqual([{ ...outcome('a'), action: 'sell' }])
  // `has` is false for a sale although the slip holds the outcome, whereas `toggle` goes by the
  // hash alone and so removes it.
  expect(slip().has('a')).toBe(false)
  slip().toggle(outcome('a'))
  expect(selectedHashes()).toEqual([])
})

// Ben finds an empty slip even if the visitor picked the same outcome as Ann. If Ann herself
// returns, the pick made while she was signed out stays, in place of her earlier one.
test.each([
  ['a', 'ben', []],
  ['b', 'ben', []],
  ['b', 'ann', ['b']],
])(
  'if Ann’s session expires with “a” in the slip, and a visitor picks “%s” and signs in as %s, the slip has %j',
  (picked, next, left) => {
    updatePlayerSession('ann')
    slip().toggle(outcome('a'))
    // The order matters: "a" is picked during Ann's session, and the next pick falls between its
    // expiry and the new sign-in.
    keepExpiredSession()
    slip().select(outcome(picked))
    updatePlayerSession(next)
    expect(selectedHashes()).toEqual(left)
  },
)
