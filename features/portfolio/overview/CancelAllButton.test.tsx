import type { PortfolioEntry } from '@quorvex/api'
import { PORTFOLIO_KEY } from '@quorvex/exchange/books'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ThemeProvider } from '@quorvex/ui'
import { notifyManager, QueryClientProvider } from '@tanstack/react-query'
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { CancelAllButton } from './CancelAllButton'

const mockCancel = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  bulkCancelOrdersV2: (ids: unknown) => mockCancel(ids),
}))
jest.mock('@quorvex/frame', () => ({
  ...jest.requireActual('@quorvex/frame'),
  useConfirm: () => async () => true,
}))

// By default, queries notify components in a timeout, which would run only after `act` has ended.
notifyManager.setScheduler(queueMicrotask)

test('cancelling practice orders removes only these from the portfolio, not the real-money orders', async () => {
  const working = (market_type: PortfolioEntry['market_type'], order_id: number) => ({
    order_context_hash: 'a',
    market_type,
    resting_buy_orders: [{ order_id, price: 0.4, open_amt: 5 }],
  })
  const books = { FOR_MONEY: { a: working('FOR_MONEY', 1) }, FREE: { a: working('FREE', 2) } }
  const queryClient = makeQueryClient()
  queryClient.setQueryData(PORTFOLIO_KEY, books)
  // The response contains null for an outcome without remaining orders. So it doesn't tell whether the order
  // was for practice coins or real money.
  let respond = (_cancelled: object) => {}
  mockCancel.mockReturnValue(new Promise(resolve => (respond = resolve)))

  render(
    <QueryClientProvider client={queryClient}>
      <ThemeProvider>
        <CancelAllButton entries={[books.FREE.a]} scope="across your portfolio" />
        <CancelAllButton entries={[books.FREE.a]} scope="on this contest" />
        <CancelAllButton entries={[books.FOR_MONEY.a]} scope="on this contest" />
      </ThemeProvider>
    </QueryClientProvider>,
  )
  const buttons = () => screen.getAllByRole('button')
  for (const button of buttons().slice(0, 1)) fireEvent.press(button)
  // Other buttons for the same orders are busy too, so that the orders aren't cancelled twice.
  await waitFor(() => expect(buttons()[1]).toBeBusy())
  expect(buttons()[2]).not.toBeBusy()
  respond({ cancelled: [2], portfolio_entries: { a: null } })
  await waitFor(() =>
    expect(queryClient.getQueryData(PORTFOLIO_KEY)).toEqual({ ...books, FREE: {} }),
  )
  expect(mockCancel).toHaveBeenCalledWith(['2'])
  queryClient.clear()
})
