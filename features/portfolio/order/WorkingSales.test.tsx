/*
 * Checks that each sale in the list has its own cancel button and its own confirmation. The real
 * confirmation provider is rendered, while cancelling is replaced by a mock that records the order
 * it was given.
 */
import { ConfirmProvider } from '@quorvex/frame'
import { ThemeProvider } from '@quorvex/ui'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { WorkingSales } from './WorkingSales'

// Lets the second test skip the time that the confirmation takes to disappear.
jest.useFakeTimers()

const mockCancel = jest.fn()
jest.mock('@quorvex/exchange/orders', () => ({
  useCancelOrder: () => ({ mutate: mockCancel }),
  useIsCancelling: () => () => false,
}))
jest.mock('@quorvex/frame/player', () => ({
  usePlayerSettings: () => ({ pricePreference: 'cents' }),
}))

/**
 * Each sale has 5 contracts at 0.6, hence the $3.00 expected below.
 */
const salesOf = (...ids: number[]) => (
  <ThemeProvider>
    <ConfirmProvider>
      <WorkingSales
        title="Comets to win"
        sales={ids.map(order_id => ({ order_id, price: 0.6, open_amt: 5 }))}
        requestedId={7}
        marketType="FOR_MONEY"
      />
    </ConfirmProvider>
  </ThemeProvider>
)
const confirmation = () => screen.queryByText(/^Cancel this sell order/)

test('each "Cancel" button cancels the sale beside it', async () => {
  render(salesOf(7, 8))
  expect(screen.getAllByText(/\$3\.00 if it fills$/)).toHaveLength(2)
  // Picks the button of the last sale, order 8. The text must match exactly, so "Cancel order"
  // isn't found. The fallback only satisfies the type checker.
  fireEvent.press(screen.getAllByText('Cancel').at(-1) ?? screen.root)
  await act(async () => fireEvent.press(screen.getByText('Cancel order')))
  expect(mockCancel).toHaveBeenCalledWith({ order_id: 8, market_type: 'FOR_MONEY' })
})

test('the question whether to cancel a sale closes when that sale has filled', async () => {
  const { rerender } = render(salesOf(7, 8))
  fireEvent.press(screen.getAllByText('Cancel').at(-1) ?? screen.root)
  await act(async () => rerender(salesOf(8)))
  // Order 7 has left the list, but the question is about order 8, whose row is still mounted.
  expect(confirmation()).toBeOnTheScreen()
  await act(async () => rerender(salesOf()))
  act(() => jest.advanceTimersByTime(1_000))
  expect(confirmation()).toBeNull()
})
