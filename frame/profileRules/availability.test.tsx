/*
 * Tests the availability check with fake timers, so that the typing delay passes without real
 * waiting. The hook runs against a faked service and a real query client, which both tests share.
 */
import { validatePlayerAttribute } from '@quorvex/api'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useAvailability } from './availability'

jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ ready: true }) }))
jest.mock('@quorvex/api', () => ({ validatePlayerAttribute: jest.fn() }))

const queryClient = new QueryClient()

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
})
afterEach(() => {
  // An answer for "rosa" stays fresh for a minute, so without this the second test would get the
  // first one's result.
  queryClient.clear()
  jest.useRealTimers()
})

function typing(username: string) {
  return renderHook(({ typed }: { typed: string }) => useAvailability('username', typed, false), {
    initialProps: { typed: username },
    wrapper: ({ children }: { children: ReactNode }) => (
      <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
    ),
  })
}

const rest = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

test('a username is checked once, after the player has stopped typing', async () => {
  jest.mocked(validatePlayerAttribute).mockResolvedValue({ valid: false })
  const { result, rerender } = typing('ro')
  // Two letters are below the minimum of three, so no request is sent even after the delay.
  await rest(500)
  expect(result.current).toEqual({ checking: false, available: undefined, taken: false })

  rerender({ typed: 'ros' })
  // 300 ms is less than the 400 ms delay, so "ros" is never sent.
  await rest(300)
  rerender({ typed: 'rosa' })
  expect(result.current.checking).toBe(true)
  await rest(400)
  await rest(50)
  expect(result.current).toEqual({ checking: false, available: false, taken: true })
  expect(validatePlayerAttribute).toHaveBeenCalledTimes(1)
})

test('a username is neither taken nor available if the check fails', async () => {
  jest.mocked(validatePlayerAttribute).mockRejectedValue(new Error('down'))
  const { result } = typing('rosa')
  await rest(500)
  // `available` is false, not undefined, because the check has ended, though without data.
  expect(result.current).toEqual({ checking: false, available: false, taken: false })
})
