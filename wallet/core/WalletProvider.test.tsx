/*
 * Runs the wallet provider and its hooks against a real query cache and a mocked API. Before each
 * test the cache is replaced and most requests are set to fail, so a test makes only those succeed
 * that it is about. Hooks are rendered inside the provider, and results are awaited because they
 * arrive through the cache.
 */
import { type CurrentPlayer, WalletApi, type WalletSettings } from '@quorvex/api'
import { walletKeys } from '@quorvex/frame/player'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useAddresses, useWalletSettings } from './operations'
import { getEmptyAddress } from './records'
import { useTransactions } from './useTransactions'
import { useWallet, WalletProvider } from './WalletProvider'

/**
 * Jest moves `jest.mock` calls above the imports and lets their factories refer only to outside
 * variables whose names begin with `mock`. The factory wraps this one in an arrow function, so it
 * is read when addresses are fetched, not before it has been initialised.
 */
const mockAddresses = jest.fn()
// The remaining exports stay real, including the WalletApi object whose methods the tests spy on.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getPlayerBalance: () => Promise.reject(new Error('down')),
  getMyAddresses: () => mockAddresses(),
  createAddress: async () => ({}),
}))
jest.mock('@quorvex/frame/session', () => ({
  useApi: () => ({ ready: true, authenticated: true }),
}))

/**
 * The wrapper reads this variable when it renders, so it picks up the current test's client. Two
 * renders within one test share a cache.
 */
let queryClient: QueryClient
const player = { player_id: '1' } as CurrentPlayer
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>
    <WalletProvider player={player}>{children}</WalletProvider>
  </QueryClientProvider>
)
/**
 * An order and its transaction are linked by id: order '1' belongs to transaction 't1'. The
 * default item is the one that the deposit tests use as the deposit item.
 */
const order = (id: string, item = '901') => ({
  item_order_id: id,
  transaction_id: `t${id}`,
  items: [{ item_id: item, quantity: 1, amount: 25 }],
})

beforeEach(() => {
  // Without retries a failed query settles at once, instead of after delays that would outlast
  // `waitFor`. The infinite `gcTime` keeps data after an unmount and leaves no clean-up timer
  // running.
  queryClient = new QueryClient({
    defaultOptions: { queries: { retry: false, gcTime: Number.POSITIVE_INFINITY } },
  })
  // Must come before the spies below, since it would remove them. It also gives back the real
  // `Date.now` after the PIN test.
  jest.restoreAllMocks()
  jest.spyOn(console, 'warn').mockImplementation()
  mockAddresses.mockRejectedValue(new Error('down'))
  jest.spyOn(WalletApi, 'getWalletSettings').mockRejectedValue(new Error('down'))
  jest.spyOn(WalletApi, 'getMyAccounts').mockResolvedValue({})
  jest.spyOn(WalletApi, 'getMyDepositLimit').mockResolvedValue({ hold_days: 3 })
  jest.spyOn(WalletApi, 'getMyWithdrawLimit').mockRejectedValue(new Error('down'))
  jest.spyOn(WalletApi, 'getItemByIdentifier').mockRejectedValue(new Error('down'))
  jest.spyOn(WalletApi, 'getMyOrders').mockRejectedValue(new Error('down'))
})

test('a failed fetch leaves the other wallet data intact, and can be repeated', async () => {
  const { result } = renderHook(() => useWallet(), { wrapper })
  expect(result.current.loading).toBe(true)
  // A failed fetch ends the loading state too, because `isFetched` counts errors as well as data.
  await waitFor(() => expect(result.current.loading).toBe(false))
  expect(result.current.settings).toBeUndefined()
  expect(result.current.depositLimit).toEqual({ hold_days: 3 })

  const settings: WalletSettings = { agreed_to_terms: true, pin: 'set' }
  // Answers one request only. The next one falls back to the rejection set in `beforeEach`.
  jest.spyOn(WalletApi, 'getWalletSettings').mockResolvedValueOnce({ wallet_settings: settings })
  await act(() => result.current.refreshSettings())
  await waitFor(() => expect(result.current.isSetupComplete).toBe(true))
  // This refetch of the settings fails, and the cache keeps the last good value, so the same
  // object is still there afterwards.
  await act(() => result.current.refreshAll())
  expect(result.current.settings).toBe(settings)
})

test('wallet data is fetched once, and again when it is invalidated', async () => {
  // A limit may arrive inside `player_deposit_limit`, inside `deposit_limit` as further down, or
  // bare as in `beforeEach`. The hook returns the same plain object for each.
  const limits = jest.spyOn(WalletApi, 'getMyDepositLimit').mockResolvedValue({
    player_deposit_limit: { instant_available: 500 },
  })
  const { result } = renderHook(() => useWallet(), { wrapper })
  await waitFor(() => expect(result.current.depositLimit).toEqual({ instant_available: 500 }))
  // The provider's refetch on opening adds no second call, because it skips queries that are
  // already being fetched.
  expect(limits).toHaveBeenCalledTimes(1)

  limits.mockResolvedValue({ deposit_limit: { instant_available: 400 } })
  void queryClient.invalidateQueries({ queryKey: walletKeys.limits })
  await waitFor(() => expect(result.current.depositLimit).toEqual({ instant_available: 400 }))
  expect(limits).toHaveBeenCalledTimes(2)
})

test('a wallet that is opened again refetches limits that were cached a moment ago', async () => {
  const limits = jest.spyOn(WalletApi, 'getMyDepositLimit')
  const first = renderHook(() => useWallet(), { wrapper })
  await waitFor(() => expect(first.result.current.depositLimit).toEqual({ hold_days: 3 }))
  first.unmount()

  limits.mockResolvedValue({ hold_days: 5 })
  const second = renderHook(() => useWallet(), { wrapper })
  // The cached value is shown immediately, while the refetch on opening brings the new one.
  expect(second.result.current.depositLimit).toEqual({ hold_days: 3 })
  await waitFor(() => expect(second.result.current.depositLimit).toEqual({ hold_days: 5 }))
})

// The second row has the right item but a failed transaction, the third a good transaction but
// another item. Both conditions must hold for a deposit to count.
test.each([
  ['pending', '901', true],
  ['failed', '901', false],
  ['settled', '902', false],
])('after a %s order for item %s, hasDepositOrder is %s', async (status, item, expected) => {
  // A fetched item stays in a module-level map that a new query client doesn't clear, so later
  // rows may get it without a request. That is harmless as long as the rows share one deposit
  // item.
  jest
    .spyOn(WalletApi, 'getItemByIdentifier')
    .mockResolvedValue({ item: { item_id: '901', identifier: 'deposit' } })
  jest.spyOn(WalletApi, 'getMyOrders').mockResolvedValue({
    item_orders: [order('1', item)],
    transactions: [{ transaction_id: 't1', status }],
  } as never)
  const { result } = renderHook(() => useWallet(), { wrapper })
  await waitFor(() => expect(result.current.loading).toBe(false))
  expect(result.current.hasDepositOrder).toBe(expected)
})

test('the response of a PIN check updates the settings, and a refused check throws for its caller', async () => {
  const auth_end_datetime = new Date(Date.now() + 60_000).toISOString()
  const unlocked = { wallet_settings: { pin: 'set', auth_end_datetime } }
  jest
    .spyOn(WalletApi, 'authenticateWalletPin')
    .mockResolvedValueOnce(unlocked)
    .mockRejectedValueOnce(new Error('That PIN is not right.'))
  const { result } = renderHook(() => useWalletSettings(), { wrapper })
  await act(() => result.current.authenticatePin('2468'))
  await waitFor(() =>
    expect(result.current).toMatchObject({ hasPin: true, isPinAuthenticated: true }),
  )
  await expect(result.current.authenticatePin('1111')).rejects.toThrow('That PIN is not right.')

  // Refetching the same settings after the PIN check has expired doesn't lock the wallet while it is in use.
  jest.spyOn(WalletApi, 'getWalletSettings').mockResolvedValue({ ...unlocked })
  // The PIN check lasts 60 seconds and the clock moves on by 120, so evaluating it again would
  // lock the wallet. The refetched settings are equal to the cached ones, so the cache keeps the
  // old object, and the provider evaluates the expiry only for a new one.
  const later = Date.now() + 120_000
  jest.spyOn(Date, 'now').mockReturnValue(later)
  await act(() => result.current.refreshSettings())
  // Proves that the refetch did deliver data. Otherwise the last expectation could pass because
  // nothing had happened.
  expect(queryClient.getQueryState(walletKeys.settings)?.dataUpdatedAt).toBe(later)
  // Leaves time for a late render that might lock the wallet. `waitFor` wouldn't help, as it would
  // succeed at once on a value that is already true.
  await act(() => new Promise(resolve => setTimeout(resolve, 20)))
  expect(result.current.isPinAuthenticated).toBe(true)
})

test('a new address appears in the list once it is saved', async () => {
  const player_addresses = [getEmptyAddress()]
  const { result } = renderHook(() => useAddresses(), { wrapper })
  // Lets the initial, failing fetches finish before the mock changes. Otherwise one of them could
  // load the new list, and the test would pass without the refetch that follows saving.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0))
  mockAddresses.mockResolvedValue({ player_addresses })
  await act(() => result.current.createAddress(getEmptyAddress()))
  await waitFor(() => expect(result.current.addresses).toEqual(player_addresses))
})

test('the history loads page by page until a page isn’t full', async () => {
  const full = Array.from({ length: 10 }, (_, index) => order(String(index)))
  const read = jest
    .spyOn(WalletApi, 'getMyOrders')
    .mockImplementation(async page => ({ item_orders: page === 0 ? full : [order('10')] }) as never)
  const { result } = renderHook(() => useTransactions(), { wrapper })
  await waitFor(() => expect(result.current.loading).toBe(false))
  act(() => {
    // Two calls in a row, as when a list reports its end twice, must request page 1 only once.
    result.current.loadMore()
    result.current.loadMore()
  })
  await waitFor(() =>
    expect(result.current).toMatchObject({ hasMore: false, orders: { length: 11 } }),
  )
  // The second page held 1 order instead of 10, so there is no further page and this call must not
  // send a request.
  act(() => result.current.loadMore())
  expect(read.mock.calls).toEqual([[0], [1]])
})
