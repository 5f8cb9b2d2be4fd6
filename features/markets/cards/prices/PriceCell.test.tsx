/*
 * Renders one price cell per table row and checks its visible text, its accessible label and
 * whether a press reaches the handler. The cells are spread from one another, so each differs from
 * the one before only in what its cases need.
 */
import type { BoardCell } from '@quorvex/exchange/games'
import type { TradingSettings } from '@quorvex/frame/player'
import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { PriceCell } from './PriceCell'

const CASH: TradingSettings = {
  unitSize: 10,
  collarPct: 0.02,
  pricePreference: 'cents',
  balancePreference: 'cash',
}
const PRACTICE: TradingSettings = { ...CASH, balancePreference: 'zelto' }

const OFFERED: BoardCell = {
  label: '+3.5',
  price: 0.55,
  available: 20,
  orderContextHash: 'team:1:2:away:team:7:3.5',
  liquid: true,
  title: 'Kites +3.5',
  side: 'away',
  requiresLine: true,
  line: 3.5,
}
/**
 * Keeps the price of 0.55, so it still shows a price and takes presses with real money.
 */
const IMPLIED: BoardCell = { ...OFFERED, available: 0, liquid: false }
const UNPRICED: BoardCell = { ...IMPLIED, price: 0 }

// American odds for a price above one half are -100 × price / (1 - price), so 0.55 / 0.45 gives
// -122. The spoken label stays in cents under either preference.
test.each([
  ['an offer', OFFERED, CASH, '55¢', 'Kites +3.5 at 55 cents', true],
  [
    'an offer, for a player who prefers odds',
    OFFERED,
    { ...CASH, pricePreference: 'american' },
    '-122',
    'Kites +3.5 at 55 cents',
    true,
  ],
  [
    'a price that is only implied by the other side',
    IMPLIED,
    CASH,
    '55¢',
    'Kites +3.5 at 55 cents',
    true,
  ],
  ['no price', UNPRICED, CASH, 'Set', 'Kites +3.5, set your price', true],
  [
    'no price, for a player with practice coins',
    UNPRICED,
    PRACTICE,
    'Set',
    'Kites +3.5, no liquidity — Zelto Coin orders need a price to take',
    false,
  ],
] as const)(
  'a price cell with %s has the right text, label and enabled state',
  (_what, cell, settings, shown, spoken, takesTaps) => {
    const onPress = jest.fn()
    render(<PriceCell cell={cell} onPress={onPress} settings={settings} />, {
      wrapper: ThemeProvider,
    })
    expect(screen.getByText(shown)).toBeTruthy()
    // Finding the button by its name also tests the label, because a wrong label makes this query
    // throw.
    fireEvent.press(screen.getByRole('button', { name: spoken }))
    expect(onPress.mock.calls).toEqual(takesTaps ? [[cell]] : [])
  },
)
