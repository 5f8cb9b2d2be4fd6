/*
 * Runs useTransfer through its whole course: sending, the provider's page, polling, cancelling and
 * unmounting. Each test passes send an order function with a prepared result, and fake timers
 * drive the polling and the delayed refetch. Refetches and closed pages are recorded in one shared
 * list, while cached data sits in a real query client.
 */
import { type PaymentTransaction, WalletApi } from '@quorvex/api'
import { walletKeys } from '@quorvex/frame/player'
import { QueryClient } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import { useTransfer } from './useTransfer'

/**
 * Jest moves jest.mock calls above the imports, and lets their factories use outer variables only
 * if the names start with "mock".
 */
const mockSteps: string[] = []
const mockCache = new QueryClient()
jest.mock('@quorvex/frame/freshness', () => ({
  ...jest.requireActual('@quorvex/frame/freshness'),
  // Only the refetch is replaced. resetEmptyLists stays real, so its effect can be seen in the
  // cache.
  invalidateAfterWrite: async (_queryClient: unknown, change: string) =>
    void mockSteps.push(change),
}))
jest.mock('@tanstack/react-query', () => ({
  ...jest.requireActual('@tanstack/react-query'),
  useQueryClient: () => mockCache,
}))
jest.mock('@quorvex/ui', () => ({
  ...jest.requireActual('@quorvex/ui'),
  useTheme: () => ({ theme: undefined }),
}))
jest.mock('@quorvex/platform/externalPage', () => ({
  // This promise never settles, so a transfer can't end here because the page was closed.
  showPage: () => new Promise(() => {}),
  hidePage: async () => void mockSteps.push('closed the page'),
}))

const at = (status: string) => ({ transaction_id: '9', status }) as PaymentTransaction
const toProvider = async () => ({
  kind: 'redirect' as const,
  transaction: at('redirect'),
  url: 'https://pay.example',
})
/**
 * The async variant also lets promises run between timers, which polling needs because it
 * alternates between waiting and requests.
 */
const advance = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

beforeEach(() => {
  jest.useFakeTimers()
  jest.restoreAllMocks()
  // Emptied in place, because the mocks hold on to this same array. The query client isn't cleared
  // between tests.
  mockSteps.length = 0
})

test('a second press sends no second order, and the first order is reported as done', async () => {
  mockCache.setQueryData(walletKeys.orders, { pages: [{ item_orders: [] }] })
  mockCache.setQueryData(walletKeys.limits, { instant_deposits: 0 })
  const { result } = renderHook(() => useTransfer(''))
  const order = jest.fn(async () => ({ kind: 'done' as const, transaction: at('posted') }))
  // Both calls happen before a render, so the stage can't stop the second one. The isSending ref
  // does.
  await act(async () => {
    void result.current.send(order)
    void result.current.send(order)
  })
  expect(order).toHaveBeenCalledTimes(1)
  expect(result.current.stage).toMatchObject({ at: 'result', end: { kind: 'done' } })
  expect(mockCache.getQueryData(walletKeys.orders)).toBeUndefined()
  // With the old limits, the new deposit would look withdrawable.
  expect(mockCache.getQueryData(walletKeys.limits)).toBeUndefined()

  // The services may report the change a little later, so everything is refetched once more.
  expect(mockSteps).toEqual(['transfer'])
  await advance(2_500)
  expect(mockSteps).toEqual(['transfer', 'transfer'])
})

// After a successful cancel, the end is 'failed', which leads back to the form without an error.
// If the cancel is refused, the payment is looked up, and its status 'pending' counts as done.
test.each([
  ['returns the player to the form', undefined, { at: 'form' }],
  ['is done if it was approved just before', new Error('Too late'), { end: { kind: 'done' } }],
])('a payment that the player cancels %s', async (_what, refusal, stage) => {
  const { result } = renderHook(() => useTransfer(''))
  await act(async () => void result.current.send(toProvider))
  const cancel = jest.spyOn(WalletApi, 'cancelTransaction')
  if (refusal) cancel.mockRejectedValue(refusal)
  else cancel.mockResolvedValue(undefined)
  jest.spyOn(WalletApi, 'getTransactionById').mockResolvedValue({ transaction: at('pending') })
  await act(async () => void result.current.cancel(at('redirect')))
  expect(result.current.stage).toMatchObject(stage)
  expect(mockSteps).toContain('closed the page')
})

test('checking a payment again continues with the same payment, and stops the earlier polling', async () => {
  const { result } = renderHook(() => useTransfer(''))
  const getTransaction = jest
    .spyOn(WalletApi, 'getTransactionById')
    .mockResolvedValue({ transaction: at('failed') })
  await act(async () => void result.current.send(toProvider))
  await advance(1_000)
  await act(async () => void result.current.checkNow(at('redirect')))
  // This is 2.5 seconds after sending, but 1.5 after the new check. The first polling would have
  // made its lookup by the end of the test, so a single call in total shows that it was stopped.
  await advance(1_500)
  expect(result.current.stage.at).toBe('redirect')
  await advance(1_000)
  expect(result.current.stage).toMatchObject({ at: 'result', end: { kind: 'failed' } })
  expect(getTransaction).toHaveBeenCalledTimes(1)
})

test('a player who has left the wallet isn’t sent to the provider’s page', async () => {
  const { result, unmount } = renderHook(() => useTransfer(''))
  let respond = () => {}
  const order = () =>
    new Promise<Awaited<ReturnType<typeof toProvider>>>(resolve => {
      // Replaced once send calls the order, so the test can answer after the unmount.
      respond = () => void toProvider().then(resolve)
    })
  await act(async () => void result.current.send(order))
  unmount()
  const getTransaction = jest.spyOn(WalletApi, 'getTransactionById')
  await act(async () => respond())
  await advance(5_000)
  // Unmounting aborts the signal, and send checks it before it opens the page or starts polling.
  // Five seconds would be enough for a first lookup.
  expect(getTransaction).not.toHaveBeenCalled()
})
