import type { EngagementStatus } from '@quorvex/api'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { engagementKeys } from './queries'
import { useContestNews } from './useContestNews'

const KEY = 'squares:8'

const mockSocket = { joinBoard: jest.fn(), leaveBoard: jest.fn() }
jest.mock('@quorvex/frame/realtime', () => ({ useSocket: () => mockSocket }))

test('a page is in its contest’s room while it stands, and asks for itself while the contest runs', () => {
  jest.useFakeTimers()
  const client = new QueryClient({
    defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } },
  })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  )
  const isStaleAfterAWhile = () => {
    client.setQueryData(engagementKeys.leaderboard(KEY), {})
    act(() => jest.advanceTimersByTime(30_000))
    return client.getQueryState(engagementKeys.leaderboard(KEY))?.isInvalidated
  }
  const { rerender, unmount } = renderHook(
    (status: EngagementStatus) => useContestNews(KEY, status),
    { wrapper, initialProps: 'locked' },
  )
  expect(mockSocket.joinBoard.mock.calls).toEqual([[KEY]])
  expect(isStaleAfterAWhile()).toBe(true)
  rerender('settled')
  expect(isStaleAfterAWhile()).toBe(false)
  expect(mockSocket.leaveBoard).not.toHaveBeenCalled()
  unmount()
  expect(mockSocket.leaveBoard.mock.calls).toEqual([[KEY]])
  jest.useRealTimers()
})
