/*
 * Renders the wager sheet by itself, with odds that the test can change between taps. It expects a
 * lower price to call for a new confirmation, and `onPlace` to receive the stake as a number.
 */
import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { WagerSheet } from './WagerSheet'

jest.mock('@quorvex/exchange/odds', () => ({
  ...jest.requireActual('@quorvex/exchange/odds'),
  useOddsFormat: () => 'american',
}))

test('a wager whose price has fallen since it was named is named anew', () => {
  const onPlace = jest.fn()
  const sheetAt = (odds: number) => (
    <ThemeProvider>
      <WagerSheet
        visible
        onClose={() => undefined}
        title="Visitors"
        odds={odds}
        balance={50}
        placing={false}
        onPlace={onPlace}
        initial="10"
      />
    </ThemeProvider>
  )
  const press = () => fireEvent.press(screen.getByTestId('wager-place'))
  const { rerender } = render(sheetAt(120))
  press()
  // Rerendering keeps the mounted sheet and its state, so only the odds differ from the previous
  // tap.
  rerender(sheetAt(110))
  expect(screen.getByText('Place $10.00')).toBeOnTheScreen()
  press()
  expect(onPlace).not.toHaveBeenCalled()
  rerender(sheetAt(115))
  press()
  expect(onPlace).toHaveBeenCalledWith(10)
})
