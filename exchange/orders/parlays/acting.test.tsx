/*
 * Sends stakes with `useActOnParlay` through mocked requests and a real query client, then checks
 * what was sent and how the cache changed. The cache and the location store are filled before each
 * test, because the hook works on both.
 */
import type { ParlayResponse } from '@quorvex/api'
import { PORTFOLIO_KEY, type PortfolioBooks } from '@quorvex/exchange/books'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { useLocationStore } from '@quorvex/exchange/location'
import { makeQueryClient } from '@quorvex/frame/queries'
import { toast } from '@quorvex/ui'
import { notifyManager, type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useActOnParlay } from './queries'

const mockSend = jest.fn()
// Both requests end in one mock that gets the action's name first, so a test can tell which was
// sent. The rest of the module stays real.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  takeParlayV2: (stake: unknown) => mockSend('take', stake),
  makeParlayV2: (stake: unknown) => mockSend('make', stake),
}))

const HERE = { latitude: 39.74, longitude: -104.99 }
const OFFERS = ['openParlays', null, 'FREE'] as const
const STAKE = { parlay_id: 7, amount: 5 }

// Notify the cache's observers in a microtask, so that it happens within `act`.
notifyManager.setScheduler(queueMicrotask)

let queryClient: QueryClient

async function actOnParlay(action?: string) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(useActOnParlay, { wrapper })
  // A refused stake rejects. The error is swallowed here so that a test can go on to check the
  // toast and the requests.
  await act(async () => {
    await result.current
      .mutateAsync({ ...STAKE, action, approval: { paidFrom: 'cash' } as PaymentApproval })
      .catch(() => undefined)
  })
}

beforeEach(() => {
  mockSend.mockReset()
  jest.spyOn(toast, 'error').mockImplementation(() => undefined)
  jest.spyOn(toast, 'success').mockImplementation(() => undefined)
  queryClient = makeQueryClient()
  // An invalidation can only be seen on a query that is in the cache.
  queryClient.setQueryData(OFFERS, [])
  queryClient.setQueryData(PORTFOLIO_KEY, { FOR_MONEY: {}, FREE: {} })
  // An allowed location that was checked just now lets stakes through, and its coordinates are
  // expected in the request.
  useLocationStore.setState({ status: 'allowed', coords: HERE, checkedAt: Date.now() })
})
afterEach(() => queryClient.clear())

test('a stake on an offered parlay is sent for the open side, and updates the right portfolio book', async () => {
  const entry = { order_context_hash: 'parlay:7', market_type: 'FREE' as const }
  const answer: ParlayResponse = {
    parlay: { parlay_id: 7, market_type: 'FREE' },
    portfolio_entry: entry,
  }
  mockSend.mockResolvedValue(answer)
  await actOnParlay('make')
  // The approval is used on the way but isn't part of the request.
  expect(mockSend).toHaveBeenLastCalledWith('make', { ...STAKE, region: '', location: HERE })
  const books = () => queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
  // The parlay's market type picks the book, so the one for real money stays empty.
  expect(books()).toEqual({ FOR_MONEY: {}, FREE: { 'parlay:7': entry } })
  expect(queryClient.getQueryState(OFFERS)?.isInvalidated).toBe(true)

  // An answer without a portfolio entry removes the one that the first stake added. This stake
  // names no action, which counts as taking.
  mockSend.mockResolvedValue({ ...answer, portfolio_entry: null })
  await actOnParlay()
  expect(mockSend.mock.lastCall[0]).toBe('take')
  expect(books()?.FREE).toEqual({})
})

test('a stake on a parlay isn’t sent from a blocked location', async () => {
  // The store still says that the location is allowed, so it is this fresh answer that stops the
  // stake.
  jest.spyOn(useLocationStore.getState(), 'resolve').mockResolvedValueOnce({
    status: 'blocked',
    legal: false,
    needsPermission: false,
    reason: 'Not in Utah.',
  })
  await actOnParlay('take')
  expect(mockSend).not.toHaveBeenCalled()
  expect(toast.error).toHaveBeenCalledWith("Couldn't fill that parlay — Not in Utah.")
})
