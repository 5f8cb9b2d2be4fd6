/*
 * Runs the schedule hook against a mocked API, to check how the selected day, the team filter and
 * the list of games react to responses, to another league and to a corrected clock. Each test sets
 * the mocked response, renders the hook with its own query client and waits for the games to
 * arrive. The session is mocked as ready, because the query is disabled until then.
 */
import { dayKey } from '@quorvex/frame/dates'
import { learnServiceTime } from '@quorvex/platform/serviceTime'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useScheduleBrowser } from './useScheduleBrowser'

const mockDay = jest.fn()
// Jest runs this factory before `mockDay` has its value, so the arrow function looks it up only
// when the API is called.
jest.mock('@quorvex/api', () => ({ getEventsByDate: (...args: unknown[]) => mockDay(...args) }))
jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ ready: true }) }))

const dayFromNow = (days: number) => dayKey(new Date(Date.now() + days * 86_400_000))

function renderBrowser(leagueId: string, options?: Parameters<typeof useScheduleBrowser>[1]) {
  // A new client for each test keeps cached games from leaking into the next. With an infinite
  // `gcTime`, no clean-up timer is left to keep Jest running.
  const client = new QueryClient({
    defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } },
  })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={client}>{children}</QueryClientProvider>
  )
  // The league is a prop of the render, so that `rerender` can change it while the hook keeps its
  // state.
  return renderHook((id: string) => useScheduleBrowser(id, options), {
    wrapper,
    initialProps: leagueId,
  })
}

test('the schedule shows the next day with games, and resets its day and filters for another league', async () => {
  const [today, next, later] = [dayFromNow(0), dayFromNow(2), dayFromNow(5)]
  // League 1 has no games today, so its first response moves the selection to `next`, which starts
  // a second request. The ids name the league and day that were requested, and only `later` has a
  // ranked team.
  mockDay.mockImplementation(async (leagueId, date) => ({
    days: leagueId === '1' ? [next, later] : [today, later],
    events: [
      { event_id: `${leagueId} ${date}`, away: { name: 'Kites', rank: date === later ? 3 : 0 } },
    ],
  }))
  const { result, rerender, unmount } = renderBrowser('1')
  await waitFor(() => expect(result.current.events[0]?.event_id).toBe(`1 ${next}`))
  expect(result.current.date).toBe(next)

  act(() => result.current.setDate(later))
  // Until the response for `later` arrives, the hook still holds the games of `next`, which offer
  // no filter for ranked teams.
  await waitFor(() => expect(result.current.isLoading).toBe(false))
  act(() => result.current.setTeamFilter({ rankedOnly: true }))
  expect(result.current).toMatchObject({ date: later, teamFilter: { rankedOnly: true } })

  // A day without ranked teams shows no chip to remove this filter, so it isn't applied there.
  act(() => result.current.setDate(next))
  await waitFor(() => expect(result.current.isLoading).toBe(false))
  expect(result.current).toMatchObject({ events: [{}], teamFilter: { rankedOnly: false } })
  // This day is still in the cache, so the filter, which stayed in the selection, applies again
  // without a wait.
  act(() => result.current.setDate(later))
  expect(result.current.teamFilter.rankedOnly).toBe(true)

  rerender('2')
  expect(result.current).toMatchObject({ date: today, teamFilter: { rankedOnly: false } })
  // The previous league's games are still cached, so the hook must report that it is loading.
  expect(result.current.isLoading).toBe(true)
  await waitFor(() => expect(result.current.events[0]?.event_id).toBe(`2 ${today}`))
  unmount()
})

test('the schedule can be limited to upcoming games, and then shows no past days', async () => {
  const [yesterday, today] = [dayFromNow(-1), dayFromNow(0)]
  const startingIn = (minutes: number) => new Date(Date.now() + minutes * 60_000).toISOString()
  mockDay.mockResolvedValue({
    days: [yesterday, today],
    events: [
      { event_id: 'to come', status: 'scheduled', scheduled_datetime: startingIn(60) },
      { event_id: 'begun', status: 'scheduled', scheduled_datetime: startingIn(-1) },
      { event_id: 'put off', status: 'postponed', scheduled_datetime: startingIn(60) },
    ],
  })
  // Without the "final" group, today is the first day listed. Only one of the three games is left:
  // "begun" counts as live because its start was a minute ago, despite its status, and "put off"
  // belongs to the "final" group.
  const { result, unmount } = renderBrowser('3', { groups: ['upcoming'] })
  await waitFor(() => expect(result.current.events).toHaveLength(1))
  expect(result.current.events[0]?.event_id).toBe('to come')
  expect(result.current.days).toEqual([today])
  unmount()
})

test('on a device whose clock is a day ahead, the schedule shows today by the service’s clock', async () => {
  const [yesterday, today] = [dayFromNow(-1), dayFromNow(0)]
  mockDay.mockImplementation(async (_leagueId, date) => {
    // The service's time arrives with the response, after the hook has already asked for the
    // device's today. Both days have games, so the hook moves to yesterday only because its idea
    // of today has changed.
    learnServiceTime(new Date(Date.now() - 86_400_000).toUTCString())
    return { days: [yesterday, today], events: [{ event_id: date }] }
  })
  const { result, unmount } = renderBrowser('4')
  await waitFor(() => expect(result.current.events[0]?.event_id).toBe(yesterday))
  expect(result.current.date).toBe(yesterday)
  unmount()
  // Sets the learned time back to the device's own, so that the shift of a day doesn't outlast
  // this test.
  learnServiceTime(new Date().toUTCString())
})
