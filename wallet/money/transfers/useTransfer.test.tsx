import { APIOverrides, type PaymentTransaction, WalletApi } from '@quorvex/api'
import { toast } from '@quorvex/ui'
import { act, renderHook } from '@testing-library/react-native'
import { useTransfer } from './useTransfer'

const { takeTurn } = jest.requireActual('@quorvex/frame/session/turns')

const mockSteps: string[] = []
jest.mock('@quorvex/frame/freshness', () => ({
  ...jest.requireActual('@quorvex/frame/freshness'),
  markChanged: async (_queryClient: unknown, change: string) => void mockSteps.push(change),
}))
const mockLeave = jest.fn()
jest.mock('@quorvex/frame/writes', () => ({
  ...jest.requireActual('@quorvex/frame/writes'),
  attend: () => mockLeave,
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

const render = () =>
  renderHook(
    ({ isShown }: { isShown: boolean }) =>
      useTransfer({ name: 'deposit', isShown, fallbackError: '' }),
    { initialProps: { isShown: true } },
  )

beforeEach(() => {
  jest.useFakeTimers()
  jest.restoreAllMocks()
  mockSteps.length = 0
  mockLeave.mockClear()
})

test('a second press sends no second order', async () => {
  const { result } = render()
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
  const { result } = render()
  await act(async () => void result.current.send(toProvider))
  expect(result.current.stage).toEqual({ at: 'redirect', payment: at('redirect') })

  jest.spyOn(WalletApi, 'cancelTransaction').mockRejectedValue(new Error('Too late'))
  jest.spyOn(WalletApi, 'getTransactionById').mockResolvedValue({ transaction: at('pending') })
  await act(async () => void result.current.cancel(at('redirect')))
  await act(() => jest.advanceTimersByTimeAsync(1_000))
  expect(result.current.stage).toMatchObject({ at: 'result', end: { kind: 'done' } })
  expect(mockSteps).toContain('closed the page')
})

test('the form comes back only once a cancelled deposit can’t go through any more', async () => {
  const warn = jest.spyOn(toast, 'warning')
  const { result } = render()
  await act(async () => void result.current.send(toProvider))

  // A slow line: neither the cancellation nor how it stands can be heard of.
  const cancelling = jest.spyOn(WalletApi, 'cancelTransaction').mockRejectedValue(new Error('Slow'))
  const look = jest.spyOn(WalletApi, 'getTransactionById').mockRejectedValue(new Error('Slow'))
  await act(async () => void result.current.cancel(at('redirect')))
  await act(() => jest.advanceTimersByTimeAsync(5_000))
  expect(result.current.stage.at).toBe('cancelling')
  const second = jest.fn(toProvider)
  await act(() => result.current.send(second))
  expect(second).not.toHaveBeenCalled()

  cancelling.mockResolvedValue(undefined)
  look.mockResolvedValue({ transaction: at('cancelled') })
  await act(() => jest.advanceTimersByTimeAsync(5_000))
  expect(result.current.stage.at).toBe('form')
  expect(warn).not.toHaveBeenCalled()
})

test('what became of a deposit is told also when its sheet is closed', async () => {
  const tell = jest.spyOn(toast, 'success')
  const { result, rerender } = render()
  let answer = (_result: { kind: 'done'; transaction: PaymentTransaction }) => {}
  await act(async () => {
    void result.current.send(
      ({ onSilence }) =>
        new Promise(resolve => {
          onSilence?.()
          answer = resolve
        }),
    )
  })
  expect(result.current.stage).toEqual({ at: 'working', isLost: true })
  rerender({ isShown: false })
  await act(async () => answer({ kind: 'done', transaction: at('posted') }))
  expect(tell).toHaveBeenCalledWith('Your deposit went through.')
  expect(result.current.stage.at).toBe('form')
})

test('what became of a deposit is told also when its page is left', async () => {
  const tell = jest.spyOn(toast, 'error')
  const { result, unmount } = render()
  let refuse = (_refusal: Error) => {}
  await act(async () => {
    void result.current.send(() => new Promise((_resolve, reject) => (refuse = reject)))
  })
  unmount()
  await act(async () => refuse(new Error('Your bank said no.')))
  expect(tell).toHaveBeenCalledWith('Your bank said no.')
})

test('what became of a deposit is not told to the next player', async () => {
  const tell = jest.spyOn(toast, 'error')
  const { result, unmount } = render()
  let refuse = (_refusal: Error) => {}
  await act(async () => {
    void result.current.send(() => new Promise((_resolve, reject) => (refuse = reject)))
  })
  unmount()
  takeTurn('ben')
  await act(async () => refuse(new Error('Your bank said no.')))
  takeTurn(undefined)
  expect(tell).not.toHaveBeenCalled()
})

test('a deposit that the end of the session breaks off is told beside its sheet, which closes', async () => {
  const tell = jest.spyOn(toast, 'error')
  const { result } = render()
  await act(() =>
    result.current.send(async () => {
      await APIOverrides.logoutApp()
      throw new Error('Signed out')
    }),
  )
  expect(tell).toHaveBeenCalledWith(expect.stringMatching('Nothing was charged'))
})

test('whoever leaves a payment at the provider’s page has the app find out how it ends', async () => {
  const { result, unmount } = render()
  await act(async () => void result.current.send(toProvider))
  expect(mockLeave).not.toHaveBeenCalled()
  unmount()
  expect(mockLeave).toHaveBeenCalledWith(true)
})

test('a page on which the player takes long is not closed over them', async () => {
  const { result } = render()
  jest.spyOn(WalletApi, 'getTransactionById').mockResolvedValue({ transaction: at('redirect') })
  await act(async () => void result.current.send(toProvider))
  await act(() => jest.advanceTimersByTimeAsync(250_000))
  expect(result.current.stage).toMatchObject({ at: 'result', end: { kind: 'pending' } })
  expect(mockSteps).not.toContain('closed the page')
})

test('checking now follows the same payment, and the earlier wait changes nothing', async () => {
  const { result } = render()
  const look = jest
    .spyOn(WalletApi, 'getTransactionById')
    .mockResolvedValue({ transaction: at('failed') })
  await act(async () => void result.current.send(toProvider))
  await act(() => jest.advanceTimersByTimeAsync(1_000))
  await act(async () => void result.current.checkNow(at('redirect')))
  await act(() => jest.advanceTimersByTimeAsync(1_500))
  expect(result.current.stage.at).toBe('redirect')
  await act(() => jest.advanceTimersByTimeAsync(1_000))
  expect(result.current.stage).toMatchObject({ at: 'result', end: { kind: 'failed' } })
  expect(look).toHaveBeenCalledTimes(1)
})
