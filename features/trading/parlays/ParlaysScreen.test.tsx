/*
 * Checks that an open stake sheet keeps up with an offer that changes on the server. The API call
 * and the session are mocked, while the screen and the query client are real, so each new value
 * has to travel from a fetch through the query cache into the sheet. The test replaces
 * `mockOffers`, moves the fake clock forward and then reads the sheet.
 */
import type { ParlayOffer } from '@quorvex/api'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ThemeProvider } from '@quorvex/ui'
import { notifyManager, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ParlaysScreen } from './ParlaysScreen'

/**
 * Read when the mocked call runs, not when the mock is created, so assigning a new array changes
 * the next fetch. Jest moves `jest.mock` above the imports and lets its factory refer to outer
 * variables only if their names start with `mock`.
 */
let mockOffers: ParlayOffer[]
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getOpenParlaysV2: async () => ({ offers: mockOffers }),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: true, authenticated: true, playerId: '7' }),
}))

// Within `act`, not after it.
notifyManager.setScheduler(queueMicrotask)

const offer = (your_max_stake: number): ParlayOffer => ({
  parlay_id: 1,
  leg_count: 2,
  action: 'take',
  your_max_stake,
  your_max_win: your_max_stake * 3,
})
/**
 * The async variant also lets promises settle between timers, so a fetch and the render it causes
 * finish before the next assertion.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

test('what can be risked on an offer follows what others leave of it', async () => {
  jest.useFakeTimers()
  const queryClient = makeQueryClient()
  mockOffers = [offer(20)]
  render(
    <QueryClientProvider client={queryClient}>
      <ThemeProvider>
        <ParlaysScreen />
      </ThemeProvider>
    </QueryClientProvider>,
  )
  await pass(100)
  // The sheet has the same title, but it is mounted only after this press, so the text is still
  // unique here.
  fireEvent.press(screen.getByText('Take this parlay'))
  await pass(1_000)
  expect(screen.getByLabelText('Risk (max 20.00)').props.value).toBe('20')

  mockOffers = [offer(5)]
  await pass(3_000)
  // Nothing has been typed, so the field follows the new maximum instead of keeping 20. The win
  // follows too: 15 * 5 / 5 = 15.
  expect(screen.getByLabelText('Risk (max 5.00)').props.value).toBe('5')
  expect(screen.getAllByText('$15.00')).not.toHaveLength(0)

  mockOffers = []
  await pass(3_000)
  expect(screen.getByText(/^This offer is gone/)).toBeTruthy()
  // Clears the cache while the fake clock is still installed, because the timers of its queries
  // belong to that clock.
  queryClient.clear()
  jest.useRealTimers()
})
