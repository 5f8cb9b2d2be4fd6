/*
 * Runs `useBankLink` through whole bank links, and `awaitDecision` through its polling, on fake
 * timers. The API calls and the external page are mocked, so each test plays the bank by changing
 * what the mocks return and then advancing the clock far enough for the next poll. The wallet
 * context is a fixed object whose accounts are the ones that existed before the link.
 */
import { type PaymentAccount, type PlayerAddress, WalletApi } from '@quorvex/api'
import * as externalPage from '@quorvex/platform/externalPage'
import { ThemeProvider } from '@quorvex/ui'
import { WalletContext, type WalletContextValue } from '@quorvex/wallet/core'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { awaitDecision } from '../verification'
import { useBankLink } from './useBankLink'

/**
 * Jest moves `jest.mock` above the imports and lets its factory refer only to outer variables
 * whose names start with "mock". The arrow functions there read them when called, after they have
 * been assigned.
 */
const mockStart = jest.fn()
const mockResolve = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  startBankLink: () => mockStart(),
  resolveBankLink: () => mockResolve(),
}))

/**
 * The defaults describe a completed link: active and with a label. Tests override only what
 * differs.
 */
const bank = (account_id: string, fields: object = {}) =>
  ({
    account_id,
    account_type: 'ach',
    status: 'active',
    account_label: 'Bank',
    ...fields,
  }) as PaymentAccount
const EXISTING_BANK = bank('1')
/**
 * The status 'redirect' means to the hook that the link is still open. Any other status except
 * 'active' would make it fail.
 */
const PLACEHOLDER = bank('2', { ibt_placeholder: true, status: 'redirect' })

const WALLET = {
  accounts: [EXISTING_BANK, PLACEHOLDER],
  updateAccounts: jest.fn(),
  refreshAccounts: async () => undefined,
}

const wrapper = ({ children }: { children: ReactNode }) => (
  <ThemeProvider>
    <WalletContext value={WALLET as Partial<WalletContextValue> as WalletContextValue}>
      {children}
    </WalletContext>
  </ThemeProvider>
)
/**
 * The async variant lets promises settle between timers, which the polling needs because each
 * round awaits requests before it sets the next pause.
 */
const advance = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(externalPage, 'hidePage').mockResolvedValue()
  // A 'redirect' answer with a URL sends the hook to the sign-in page and into polling.
  mockStart.mockReset().mockResolvedValue({ status: 'redirect', redirect_url: 'https://bank' })
})
afterEach(() => {
  jest.useRealTimers()
  jest.restoreAllMocks()
})

function openLink() {
  const onLinked = jest.fn()
  const options = { placeholder: PLACEHOLDER, address: {} as PlayerAddress, onLinked }
  return { onLinked, ...renderHook(() => useBankLink(options), { wrapper }) }
}

test('a bank from before a link isn’t mistaken for the new one', async () => {
  // A promise that never settles stands for a page that stays open.
  jest.spyOn(externalPage, 'showPage').mockReturnValue(new Promise(() => {}))
  const accounts = jest.spyOn(WalletApi, 'getMyAccounts').mockResolvedValue({
    accounts: [EXISTING_BANK, PLACEHOLDER],
  })
  jest.spyOn(WalletApi, 'getAccountById').mockResolvedValue({ account: PLACEHOLDER })
  const { result, onLinked } = openLink()
  // The promise of `start` isn't awaited, because it settles only when the link ends, and that
  // takes the timers advanced below.
  act(() => void result.current.start())
  // There is no timeout while the bank's page is open.
  await advance(600_000)
  expect(result.current.phase).toBe('awaiting')
  // The new bank has the id of the placeholder. It is still recognised, because the hook leaves
  // placeholders out of the accounts it already knows.
  accounts.mockResolvedValue({ accounts: [EXISTING_BANK, bank('2')] })
  await advance(3_000)
  expect(onLinked).toHaveBeenCalledWith(bank('2'))
  // The linked account replaces the placeholder with the same id instead of being added next to
  // it.
  expect(WALLET.updateAccounts).toHaveBeenCalledWith([EXISTING_BANK, bank('2')])
})

test('a bank’s page that the browser has blocked counts as open, and the player can still open it', async () => {
  const show = jest.spyOn(externalPage, 'showPage').mockResolvedValue('blocked')
  jest
    .spyOn(WalletApi, 'getMyAccounts')
    .mockResolvedValue({ accounts: [EXISTING_BANK, PLACEHOLDER] })
  jest.spyOn(WalletApi, 'getAccountById').mockResolvedValue({ account: PLACEHOLDER })
  const { result } = openLink()
  act(() => void result.current.start())
  await advance(600_000)
  expect(result.current.phase).toBe('awaiting')
  show.mockResolvedValue('closed')
  act(() => result.current.openBank())
  // Long enough for a poll that finds the page closed for more than 8 seconds.
  await advance(15_000)
  expect(result.current.phase).toBe('unconfirmed')
})

test('closing the bank’s page leaves the link unconfirmed, and starting again opens the same page', async () => {
  const show = jest.spyOn(externalPage, 'showPage').mockResolvedValue('closed')
  // Failed requests for the list must not end the polling, which goes on with the single account.
  jest.spyOn(WalletApi, 'getMyAccounts').mockRejectedValue(new Error('down'))
  const account = jest
    .spyOn(WalletApi, 'getAccountById')
    .mockResolvedValue({ account: PLACEHOLDER })
  const { result } = openLink()
  act(() => void result.current.start())
  await advance(15_000)
  expect(result.current.phase).toBe('unconfirmed')
  act(() => result.current.finishLater())
  act(() => void result.current.start())
  await advance(1_000)
  // The page is shown twice but requested once, because `finishLater` keeps the sign-in page for
  // the next start.
  expect(show).toHaveBeenCalledTimes(2)
  expect(mockStart).toHaveBeenCalledTimes(1)

  // 'pending' is neither 'active' nor 'redirect', so the next poll treats the link as failed.
  account.mockResolvedValue({ account: bank('2', { status: 'pending', ibt_placeholder: true }) })
  await advance(5_000)
  expect(result.current).toMatchObject({
    phase: 'failed',
    error: 'Your bank did not complete the link. You can try again.',
  })
})

test('a player who finishes a link later sees no error, and the completed link is still noticed', async () => {
  jest.spyOn(externalPage, 'showPage').mockResolvedValue('closed')
  const accounts = jest.spyOn(WalletApi, 'getMyAccounts').mockResolvedValue({
    accounts: [EXISTING_BANK, PLACEHOLDER],
  })
  jest.spyOn(WalletApi, 'getAccountById').mockResolvedValue({ account: PLACEHOLDER })
  const { result, onLinked } = openLink()
  const startAndLeave = async () => {
    act(() => void result.current.start())
    await advance(3_000)
    act(() => result.current.finishLater())
  }
  await startAndLeave()
  // Goes past the timeout of 300 seconds. The polling throws, but the phase is already 'idle' and
  // stays so.
  await advance(400_000)
  expect(result.current.phase).toBe('idle')
  await startAndLeave()
  accounts.mockResolvedValue({ accounts: [EXISTING_BANK, bank('2')] })
  // The second link is completed after the player has left its screen, and `onLinked` is still
  // called.
  await advance(3_000)
  expect(onLinked).toHaveBeenCalledWith(bank('2'))
})

// 'review' settles the matter with the first response, while 'unverified' is asked again until the
// polling gives up and returns undefined, shown here as "timeout".
test.each([
  ['review', 'review', 1],
  ['unverified', 'timeout', 24],
])('the response "%s" leads to "%s" after %i requests', async (state, outcome, count) => {
  mockResolve.mockReset().mockResolvedValue({ state })
  // Awaited only after the clock has advanced, since the polling can't finish while the fake
  // timers stand still.
  const decision = awaitDecision(new AbortController().signal, { current: Date.now() })
  await jest.advanceTimersByTimeAsync(60_000)
  expect((await decision)?.state ?? 'timeout').toBe(outcome)
  expect(mockResolve).toHaveBeenCalledTimes(count)
})
