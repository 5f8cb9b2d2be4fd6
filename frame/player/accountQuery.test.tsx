/*
 * Runs the account query and the name lookup against a mocked session and service, with one real
 * query client for all tests. The tests switch the session and the service's failures through
 * variables, and the cache is cleared after each test.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useMe } from './me'
import { usePlayerNames } from './playerNames'

/**
 * The `mock` prefix is what lets the hoisted `jest.mock` factories refer to these variables.
 */
let mockAuthenticated = true
/**
 * Not emptied between tests, so the exact list expected in the second test relies on no earlier
 * test looking up names.
 */
const mockAsked: string[] = []
let mockFails = false

jest.mock('@quorvex/frame/session', () => ({
  useApi: () => ({ ready: true, authenticated: mockAuthenticated }),
}))
jest.mock('@quorvex/api', () => ({
  getPlayerProfile: async () => ({ player: { player_id: 7, username: 'first' } }),
  getPlayersByIds: async (ids: string[]) => {
    mockAsked.push(ids.join())
    if (mockFails) throw new Error('Too busy')
    return { players: ids.map(id => ({ player_id: id, username: `p${id}` })) }
  },
}))

const queryClient = new QueryClient()

beforeEach(() => {
  mockAuthenticated = true
})
afterEach(() => queryClient.clear())

const withCache = {
  wrapper: ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  ),
}

test('after a sign-out, no player is shown, whatever the cache contains or receives', async () => {
  const me = renderHook(() => useMe(), withCache)
  await waitFor(() => expect(me.result.current.data?.username).toBe('first'))

  mockAuthenticated = false
  me.rerender({})
  expect(me.result.current).toMatchObject({ data: undefined, fetchStatus: 'idle' })

  // Imitates a late response for the last player. It lands under the signed-in key, which the hook
  // stopped reading when it rendered signed out.
  act(() => void queryClient.setQueryData(['auth', 'me'], { player: { player_id: 7 } }))
  expect(me.result.current.data).toBeUndefined()
})

test('names stay visible while those of a longer list are loading', async () => {
  const names = renderHook(({ ids }: { ids: number[] }) => usePlayerNames(ids), {
    ...withCache,
    initialProps: { ids: [1] },
  })
  await waitFor(() => expect(names.result.current.identity(1).name).toBe('@p1'))

  names.rerender({ ids: [2, 1] })
  expect([1, 2].map(id => names.result.current.identity(id).name)).toEqual(['@p1', 'Player 2'])
  await waitFor(() => expect(names.result.current.identity(2).name).toBe('@p2'))
  // The ids are sorted before the call, so `[2, 1]` asks for "1,2". The longer list is fetched
  // whole, including the name already known.
  expect(mockAsked).toEqual(['1', '1,2'])
})

test('names stay visible if those of a changed list can’t be loaded', async () => {
  const names = renderHook(({ ids }: { ids: number[] }) => usePlayerNames(ids), {
    ...withCache,
    initialProps: { ids: [1, 2] },
  })
  const shown = () => [1, 2, 3].map(id => names.result.current.identity(id).name)
  await waitFor(() => expect(shown()).toEqual(['@p1', '@p2', 'Player 3']))

  mockFails = true
  // With retries on, the query would reach the status "error" only after the last one, too late
  // for `waitFor`.
  queryClient.setDefaultOptions({ queries: { retry: false } })
  names.rerender({ ids: [1, 3] })
  const failed = () => queryClient.getQueryState(['players', 'bulk', '1,3'])?.status === 'error'
  await waitFor(() => expect(failed()).toBe(true))
  // Player 2 isn't in the new list `[1, 3]`, but the name found for the earlier list is still
  // shown.
  expect(shown()).toEqual(['@p1', '@p2', 'Player 3'])
  queryClient.setDefaultOptions({})
})
