import { type PaymentTransaction, WalletApi } from '@quorvex/api'
import { toast } from '@quorvex/ui'
import { act, renderHook } from '@testing-library/react-native'
import { useTransfer } from './useTransfer'

const mockSteps: string[] = []
jest.mock('@quorvex/frame/freshness', () => ({
  ...jest.requireActual('@quorvex/frame/freshness'),
  markChanged: async (_queryClient: unknown, change: string) => void mockSteps.push(change),
}))
jest.mock('@tanstack/react-query', () => ({
  ...jest.requireActual('@tanstack/react-query'),
  useQueryClient: () => undefined,
}))
jest.mock('@quorvex/ui', () => ({
  ...jest.requireActual('@quorvex/ui'),
  useTheme: () => ({ theme: undefined }),
}))
jest.mock('@quorvex/platform/pageWindow', () => ({
  showPage: () => new Promise(() => {}),
  hidePage: async () => void mockSteps.push('closed the page'),
}))

const at = (status: string) => ({ transaction_id: '9', status }) as PaymentTransaction
const toProvider = async () => ({
  kind: 'redirect' as const,
  transaction: at('redirect'),
  url: 'https://pay.example',
})

beforeEach(() => {
  jest.useFakeTimers()
  jest.restoreAllMocks()
  mockSteps.length = 0
})

test('a second press sends no second order', async () => {
  const { result } = renderHook(() => useTransfer(''))
  const order = jest.fn(async () => ({ kind: 'done' as const, transaction: at('posted') }))
  await act(async () => {
    void result.current.send(order)
    void result.current.send(order)
  })
  expect(order).toHaveBeenCalledTimes(1)
  expect(result.current.stage).toMatchObject({ at: 'result', end: { kind: 'done' } })

  // The services tell of it a little later: then everything is read once more.
  expect(mockSteps).toEqual(['transfer'])
  await act(() => jest.advanceTimersByTimeAsync(2_500))
  expect(mockSteps).toEqual(['transfer', 'transfer'])
})

test('a deposit called off after its approval is told to have gone through', async () => {
  const { result } = renderHook(() => useTransfer(''))
  await act(async () => void result.current.send(toProvider))
  expect(result.current.stage).toEqual({ at: 'redirect', transactionId: '9' })

  jest.spyOn(WalletApi, 'cancelTransaction').mockRejectedValue(new Error('Too late'))
  jest.spyOn(WalletApi, 'getTransactionById').mockResolvedValue({ transaction: at('pending') })
  await act(async () => void result.current.cancel('9'))
  await act(() => jest.advanceTimersByTimeAsync(1_000))
  expect(result.current.stage).toMatchObject({ at: 'result', end: { kind: 'done' } })
  expect(mockSteps).toContain('closed the page')
})

test.each([
  ['refused', { refused: true, status: 'redirect', says: 1 }],
  ['heard', { refused: false, status: 'redirect', says: 0 }],
  ['not needed any more', { refused: true, status: 'failed', says: 0 }],
])('back at the form, a cancellation that was %s says what is known', async (_case, given) => {
  const warn = jest.spyOn(toast, 'warning')
  const { result } = renderHook(() => useTransfer(''))
  await act(async () => void result.current.send(toProvider))

  const cancelling = jest.spyOn(WalletApi, 'cancelTransaction').mockResolvedValue(undefined)
  if (given.refused) cancelling.mockRejectedValue(new Error('Not now'))
  const transaction = at(given.status)
  jest.spyOn(WalletApi, 'getTransactionById').mockResolvedValue({ transaction })
  await act(async () => void result.current.cancel('9'))
  await act(() => jest.advanceTimersByTimeAsync(1_000))
  expect(result.current.stage.at).toBe('form')
  expect(warn).toHaveBeenCalledTimes(given.says)
})

test('checking now follows the same payment, and the earlier wait changes nothing', async () => {
  const { result } = renderHook(() => useTransfer(''))
  const look = jest
    .spyOn(WalletApi, 'getTransactionById')
    .mockResolvedValue({ transaction: at('failed') })
  await act(async () => void result.current.send(toProvider))
  await act(() => jest.advanceTimersByTimeAsync(1_000))
  await act(async () => void result.current.checkNow('9'))
  await act(() => jest.advanceTimersByTimeAsync(1_500))
  expect(result.current.stage.at).toBe('redirect')
  await act(() => jest.advanceTimersByTimeAsync(1_000))
  expect(result.current.stage).toMatchObject({ at: 'result', end: { kind: 'failed' } })
  expect(look).toHaveBeenCalledTimes(1)
})
