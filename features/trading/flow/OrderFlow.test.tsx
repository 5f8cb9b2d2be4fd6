/*
 * Renders `OrderFlow` on a fake clock and checks its texts, its buttons and the suppression of
 * toasts. A test controls two things: the props, above all `answer`, and the outcome that the
 * mocked `useOrderOutcome` returns. Buys and sales reach their outcome 2,200 ms after sending,
 * with the second stage showing at 1,400 ms, while a challenge is already done at 1,400 ms.
 * Failures don't wait for the stages.
 */
import { isNarrated } from '@quorvex/exchange/books'
import type { OrderOutcome } from '@quorvex/exchange/orders'
import { UnknownResultError } from '@quorvex/frame/writes'
import { ThemeProvider } from '@quorvex/ui'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import type { ComponentProps } from 'react'
import { OrderFlow } from './OrderFlow'

const WORKING: OrderOutcome = { kind: 'working', filledAmount: 0, restingAmount: 0 }
const FILLED: OrderOutcome = { ...WORKING, kind: 'filled', filledAmount: 50, filledPriceCents: 40 }

/**
 * The mocked hook reads this on each render, so `renderFlow` sets it before rendering. Changing it
 * later wouldn't render anything again by itself.
 */
let mockOutcome = WORKING
jest.mock('@quorvex/exchange/orders/outcome/useOrderOutcome', () => ({
  useOrderOutcome: () => mockOutcome,
}))
// Fixes the format, so that prices read as cents, such as 40¢ for 0.4.
jest.mock('@quorvex/exchange/odds/useOddsFormat', () => ({ useOddsFormat: () => 'cents' }))

const onRetry = jest.fn()

/**
 * A function rather than a constant, because `at` has to come from the fake clock, which
 * `beforeEach` installs after this module has loaded.
 */
const newOrder = () => ({ hash: 'a', at: Date.now(), averagePrice: 0.4 })

/**
 * The props in `flow` are spread last, so an explicit `answer: undefined` replaces the default
 * answer and means that the service hasn't responded.
 */
function renderFlow(outcome: OrderOutcome, flow: Partial<ComponentProps<typeof OrderFlow>> = {}) {
  mockOutcome = outcome
  return render(
    <OrderFlow
      sent={{ ...newOrder(), mode: 'buy', amount: 50, priceCents: 40 }}
      answer={{ at: Date.now(), orderId: 7 }}
      onRetry={onRetry}
      onSeen={jest.fn()}
      onClose={jest.fn()}
      {...flow}
    />,
    { wrapper: ThemeProvider },
  )
}

/** Advances in small steps, because each stage starts its timer only after it has rendered. */
async function advance(ms: number) {
  for (let passed = 0; passed < ms; passed += 50) {
    await act(() => jest.advanceTimersByTimeAsync(50))
  }
}

const doneButton = () => screen.getByRole('button', { name: 'Done' })

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

test('every progress stage is shown for its full time, even if the order fills at once', async () => {
  renderFlow(FILLED)
  expect(screen.getByText('Sending your order')).toBeTruthy()
  await advance(1_400)
  expect(screen.getByText('Looking for a match')).toBeTruthy()
  expect(doneButton()).toBeDisabled()
  await advance(800)
  // The text may appear more than once, which `getByText` would reject.
  expect(screen.getAllByText('Filled at 40¢')).not.toHaveLength(0)
  expect(doneButton()).toBeEnabled()
})

test('the progress stays at the first stage until the service has responded', async () => {
  renderFlow(WORKING, { answer: undefined })
  // Longer than the 2,200 ms after which an answered order could show its outcome.
  await advance(3_000)
  expect(screen.getByText('Sending your order')).toBeTruthy()
  expect(doneButton()).toBeDisabled()
})

test('an order without an id is reported as placed, without a link to its page', async () => {
  // The mocked outcome is still `working`, which would keep "Done" disabled. Without an id,
  // `OrderFlow` passes on an unknown outcome instead, and that one counts as final.
  renderFlow(WORKING, { answer: { at: 0 } })
  await advance(2_200)
  expect(screen.getByText('Order placed')).toBeTruthy()
  expect(doneButton()).toBeEnabled()
  expect(screen.queryByText('View this order')).toBeNull()
})

test('"Done" stays disabled while the outcome of the order is unknown', async () => {
  renderFlow(WORKING)
  await advance(10_000)
  expect(screen.getByText('Looking for a match')).toBeTruthy()
  expect(doneButton()).toBeDisabled()
})

test('an unfilled order is reported as working while it rests on the book, and as expired afterwards', async () => {
  renderFlow({ ...WORKING, kind: 'resting', restingAmount: 50 })
  await advance(2_200)
  expect(screen.getByText('Unfilled — working at 40¢')).toBeTruthy()
  // Removes the first flow, so that the queries below find only the second.
  screen.unmount()
  renderFlow({ ...WORKING, kind: 'unfilled', ending: 'expired' })
  await advance(2_200)
  expect(screen.getByText('Unfilled — your order expired')).toBeTruthy()
  expect(screen.getByText(/is back in your balance/)).toBeTruthy()
})

test('the resting part of a market order is shown with the maximum price that it may pay', async () => {
  const sent = { ...newOrder(), mode: 'buy', amount: 50, priceCents: 40, ceiling: 0.42 } as const
  renderFlow({ ...FILLED, kind: 'partial', filledAmount: 20, restingAmount: 30 }, { sent })
  await advance(2_200)
  expect(screen.getByText('Still working at 40¢ (up to 42¢)')).toBeTruthy()
  expect(screen.getByText(/^The rest is on the book at 40¢ \(up to 42¢\)/)).toBeTruthy()
})

test('a refused order shows the reason and leads back to the ticket', async () => {
  // Waits beyond the last stage to show that the failure isn't replaced by an outcome.
  renderFlow(WORKING, { answer: { at: 0, error: new Error('This market is closed.') } })
  await advance(5_000)
  expect(screen.getByText('Order not placed')).toBeTruthy()
  expect(screen.getByText('This market is closed.')).toBeTruthy()
  fireEvent.press(screen.getByText('Try again'))
  expect(onRetry).toHaveBeenCalled()
})

test('an order without a response can’t be sent again, and the player is referred to their portfolio', async () => {
  // For this error `OrderFlow` passes no `onRetry`, and the overlay then offers the portfolio
  // instead.
  renderFlow(WORKING, { answer: { at: 0, error: new UnknownResultError('Look first.') } })
  expect(screen.getByText('It may have gone through')).toBeTruthy()
  expect(screen.queryByText('Try again')).toBeNull()
  expect(screen.getByText('Open your portfolio')).toBeTruthy()
})

// The fills below sold 5 contracts at 50¢ and 5 at 40¢. At a cost of 45¢, the first pays back its
// cost of $2.25 and the second all of its $2.00, which makes $4.25. Comparing only the totals
// would give $4.50.
test.each([
  [0.4, 'above', /^What you paid is back .* unless it’s a push\.$/],
  [0.45, 'partly above', /^\$4\.25 is back .* unless it’s a push\.$/],
  [0.55, 'below', 'The money is in the balance you paid from.'],
])(
  'a sale tells how much is paid back now, for contracts that cost $%s and sold %s cost',
  async (basis, _where, detail) => {
    const fills = [
      { id: 1, kind: 'sale_filled', amount: 2.5, contracts: 5 },
      { id: 2, kind: 'sale_filled', amount: 2, contracts: 5 },
    ]
    const outcome = { ...FILLED, filledAmount: 4.5, filledPriceCents: 45, contractsSold: 10, fills }
    const sent = {
      ...newOrder(),
      mode: 'sell',
      amount: 5,
      averagePrice: 0.5,
      priceCents: 40,
    } as const
    renderFlow(outcome, { sent: { ...sent, basis } })
    // Until the outcome is shown, the summary has the average price from when the order was sent.
    // Afterwards it has the real one: $4.50 for 10 contracts is 45¢.
    expect(screen.getByText('at 50¢')).toBeTruthy()
    await advance(2_200)
    expect(screen.getByText(detail)).toBeTruthy()
    expect(screen.getByText('at 45¢')).toBeTruthy()
  },
)

test('the total of a partly filled order includes the part that rests on the book', async () => {
  const sent = { ...newOrder(), mode: 'sell', amount: 10, priceCents: 40 } as const
  const outcome = { ...FILLED, kind: 'partial', filledAmount: 5, filledPriceCents: 50 } as const
  // For a sale, `restingAmount` counts contracts. The $5 filled at 50¢ are 10 contracts, and the
  // 15 that rest at 40¢ add $6, so the total is $11 for 25 contracts, or 44¢ each.
  renderFlow({ ...outcome, restingAmount: 15 }, { sent })
  await advance(2_200)
  expect(screen.getByText('$11.00')).toBeTruthy()
  expect(screen.getByText('at 44¢')).toBeTruthy()
})

test('a challenge is reported as sent, even if it has already ended', async () => {
  const sent = { ...newOrder(), mode: 'challenge', amount: 5, priceCents: 50 } as const
  renderFlow({ ...WORKING, kind: 'unfilled', ending: 'expired' }, { sent })
  await advance(1_400)
  expect(screen.getByText(/^It is waiting for them to accept/)).toBeTruthy()
  expect(doneButton()).toBeEnabled()
})

test('toasts report the outcome of a challenge once it has been sent', () => {
  const sent = { ...newOrder(), mode: 'challenge', amount: 5, priceCents: 50 } as const
  const { unmount } = renderFlow(WORKING, { sent, answer: undefined })
  expect(isNarrated('a', 'filled')).toBe(true)
  // Unmounting lifts the suppression for this hash. Otherwise the first flow could still affect
  // the check on the second.
  unmount()
  renderFlow(WORKING, { sent })
  expect(isNarrated('a', 'filled')).toBe(false)
})

test('toasts about an order are suppressed while its progress is shown', () => {
  // Unlike a challenge, this order keeps its toasts suppressed after the service has answered,
  // until the flow unmounts.
  const { unmount } = renderFlow(WORKING)
  expect(isNarrated('a', 'filled')).toBe(true)
  unmount()
  expect(isNarrated('a', 'filled')).toBe(false)
})
