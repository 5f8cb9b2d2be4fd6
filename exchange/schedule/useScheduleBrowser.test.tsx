import { dayKey } from '@quorvex/frame/dates'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useScheduleBrowser } from './useScheduleBrowser'

const mockDay = jest.fn()
jest.mock('@quorvex/api', () => ({ getEventsByDate: (...args: unknown[]) => mockDay(...args) }))
jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ ready: true }) }))

const dayFromNow = (days: number) => dayKey(new Date(Date.now() + days * 86_400_000))

function renderBrowser(leagueId: string) {
  const client = new QueryClient({
    defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } },
  })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  )
  return renderHook((id: string) => useScheduleBrowser(id), { wrapper, initialProps: leagueId })
}

test('shows the next day with games, and starts afresh in another league', async () => {
  const [today, next, later] = [dayFromNow(0), dayFromNow(2), dayFromNow(5)]
  mockDay.mockImplementation(async (leagueId, date) => ({
    days: leagueId === '1' ? [next, later] : [today, later],
    events: [{ event_id: `${leagueId} ${date}`, away: { name: 'Kites', rank: 3 } }],
  }))
  const { result, rerender, unmount } = renderBrowser('1')
  await waitFor(() => expect(result.current.events[0]?.event_id).toBe(`1 ${next}`))
  expect(result.current.date).toBe(next)

  act(() => result.current.setDate(later))
  await waitFor(() => expect(result.current.isLoading).toBe(false))
  act(() => result.current.setTeamFilter({ rankedOnly: true }))
  expect(result.current).toMatchObject({ date: later, teamFilter: { rankedOnly: true } })

  rerender('2')
  expect(result.current).toMatchObject({ date: today, teamFilter: { rankedOnly: false } })
  // The last league's games are still there, and not shown as this one's.
  expect(result.current.isLoading).toBe(true)
  await waitFor(() => expect(result.current.events[0]?.event_id).toBe(`2 ${today}`))
  unmount()
})

test('a game that is on at midnight stays among those of the new day until it is over', async () => {
  jest.useFakeTimers({ now: new Date(2026, 10, 5, 23, 59, 30) })
  const [today, tomorrow] = [dayFromNow(0), dayFromNow(1)]
  let status = 'live'
  mockDay.mockImplementation(async (_league, date) => ({
    days: [today, tomorrow],
    events:
      date === today
        ? [
            { event_id: 1, status },
            { event_id: 2, status: 'final' },
          ]
        : [{ event_id: 3 }],
  }))
  const { result, unmount } = renderBrowser('1')
  const shown = () => result.current.all.map(({ event_id }) => event_id)
  await act(() => jest.advanceTimersByTimeAsync(100))
  expect(shown()).toEqual([1, 2])
  await act(() => jest.advanceTimersByTimeAsync(60_000))
  expect(result.current.date).toBe(tomorrow)
  expect(shown()).toEqual([3, 1])
  status = 'final'
  await act(() => jest.advanceTimersByTimeAsync(31_000))
  expect(shown()).toEqual([3])
  unmount()
  jest.useRealTimers()
})

test.each([
  ['today’s games give way to the next day’s', 0, 1],
  ['results that were looked for stay', -1, -1],
])('at midnight %s', async (_promise, before, after) => {
  jest.useFakeTimers({ now: new Date(2026, 10, 5, 23, 59, 30) })
  const days = [dayFromNow(-1), dayFromNow(0), dayFromNow(1)]
  mockDay.mockImplementation(async () => ({ days, events: [] }))
  const { result, unmount } = renderBrowser('1')
  await act(() => jest.advanceTimersByTimeAsync(100))
  act(() => result.current.setDate(days[1 + before] ?? ''))
  await act(() => jest.advanceTimersByTimeAsync(60_000))
  expect(result.current.date).toBe(days[1 + after])
  unmount()
  jest.useRealTimers()
})
