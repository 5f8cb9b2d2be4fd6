/*
 * Checks that the hook joins the contest's room and, while the contest runs, regularly marks its
 * cached data as outdated. The leaderboard entry serves as the probe, and fake timers stand in for
 * the wait.
 */
import type { EngagementStatus } from '@quorvex/api'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { engagementKeys } from './queries'
import { useContestNews } from './useContestNews'

const KEY = 'squares:8'

/**
 * Jest hoists the mock above the imports and lets its factory refer to outer variables only if
 * their names start with `mock`.
 */
const mockRoom = jest.fn()
jest.mock('@quorvex/frame/realtime', () => ({ useRoom: (...room: string[]) => mockRoom(...room) }))

test('a page is in its contest’s room while it stands, and asks for itself while the contest runs', () => {
  jest.useFakeTimers()
  const client = new QueryClient({
    defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } },
  })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  )
  const isStaleAfterAWhile = () => {
    // Setting data clears the invalidated flag, so each call starts afresh. The 30 seconds are
    // exactly one interval of the hook.
    client.setQueryData(engagementKeys.leaderboard(KEY), {})
    act(() => jest.advanceTimersByTime(30_000))
    return client.getQueryState(engagementKeys.leaderboard(KEY))?.isInvalidated
  }
  const { rerender } = renderHook((status: EngagementStatus) => useContestNews(KEY, status), {
    wrapper,
    initialProps: 'locked',
  })
  expect(mockRoom).toHaveBeenLastCalledWith('contest', KEY)
  expect(isStaleAfterAWhile()).toBe(true)
  rerender('settled')
  expect(isStaleAfterAWhile()).toBe(false)
  jest.useRealTimers()
})
