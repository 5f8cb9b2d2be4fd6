/*
 * Tests how `useAccountLink` polls for the outcome of a link and when it gives up. `startedLink`
 * mocks both API calls and runs `start`, so a test begins with a known bank page. The test then
 * calls `finish` and moves the fake clock: the first poll is due after 18 seconds, the next ones 4
 * seconds apart.
 */
import { WalletApi } from '@quorvex/api'
import { getEmptyACHAccount } from '@quorvex/wallet/core'
import { act, renderHook } from '@testing-library/react-native'
import { useAccountLink } from './useAccountLink'

const PLACEHOLDER = { ...getEmptyACHAccount(), account_id: '7', ibt_placeholder: true }

/** Starts a link whose bank page is known. `status` returns the account's status for each poll. */
async function startedLink(status: () => 'redirect' | 'active' | 'pending') {
  const waiting = {
    ...PLACEHOLDER,
    status: 'redirect' as const,
    redirect_url: 'https://bank.example',
  }
  jest.spyOn(WalletApi, 'linkACHAccount').mockResolvedValue({ account: waiting })
  const polls = jest
    .spyOn(WalletApi, 'getAccountById')
    .mockImplementation(async () => ({ account: { ...waiting, status: status() } }))
  const { result } = renderHook(() => useAccountLink(PLACEHOLDER))
  await act(() => result.current.start('12'))
  expect(result.current.page).toBe('https://bank.example')
  return { link: result, polls }
}

/**
 * The async variant lets promises settle between timers. The hook needs this, because it sets the
 * next pause only after a response.
 */
const advanceSeconds = (seconds: number) =>
  act(() => jest.advanceTimersByTimeAsync(seconds * 1_000))

beforeEach(() => jest.useFakeTimers())
// Puts the real API methods back, so that no mock or call count reaches the next test.
afterEach(() => jest.restoreAllMocks())

test('opening the bank’s page again doesn’t poll the account twice', async () => {
  const { link, polls } = await startedLink(() => 'redirect')
  act(() => void link.current.finish())
  await advanceSeconds(10)
  act(() => link.current.cancel())
  act(() => void link.current.finish())
  await advanceSeconds(17)
  // The first `finish` was 10 + 17 = 27 seconds ago, so its poll at 18 would show here if `cancel`
  // hadn't stopped it.
  expect(polls).not.toHaveBeenCalled()
  // Reaches 18, 22 and 26 seconds after the second `finish`, which makes three polls.
  await advanceSeconds(1 + 4 + 4)
  expect(polls).toHaveBeenCalledTimes(3)
})

test.each(['active', 'pending'] as const)('a link ends with the status "%s"', async status => {
  const { link } = await startedLink(() => status)
  act(() => void link.current.finish())
  await advanceSeconds(18)
  expect(link.current).toMatchObject({ step: 'result', account: { status } })
})

test('a bank link times out after 61 polls, and the player can open the bank’s page again', async () => {
  const { link, polls } = await startedLink(() => 'redirect')
  act(() => void link.current.finish())
  // One poll after 18 seconds and 60 more at intervals of 4 make 61.
  await advanceSeconds(18 + 60 * 4)
  expect(polls).toHaveBeenCalledTimes(61)
  expect(link.current).toMatchObject({
    step: 'form',
    page: 'https://bank.example',
    error: 'Linking timed out. Please try again.',
  })
})
