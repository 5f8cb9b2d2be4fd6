/*
 * Renders `useApi` under the real provider with the API package mocked, and raises session events
 * by calling the listeners that the provider registered. A single session is restored, gets a new
 * token and ends, in that order.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { ApiProvider } from './ApiProvider'
import { useApi } from './session'

/**
 * Jest hoists `jest.mock` above this, and lets its factory use outside variables only if their
 * names start with `mock`.
 */
const mockListeners = { token: (_token: string) => {}, end: () => {} }
jest.mock('@quorvex/api', () => ({
  APIOverrides: {
    start: async () => ({ authenticated: true, player_id: '7', access_token: 'first' }),
    getDistinctID: async () => 'this one',
    getEndpoints: () => ({}),
    onBearerToken: (listener: typeof mockListeners.token) => {
      mockListeners.token = listener
      return () => undefined
    },
    onSessionEnd: (listener: typeof mockListeners.end) => {
      mockListeners.end = listener
      return () => undefined
    },
    onSignInElsewhere: () => () => undefined,
  },
}))

test('components get a renewed token, and lose the player’s data when the session ends', async () => {
  // Nothing is garbage collected, so the provider itself must remove the balance.
  const queryClient = new QueryClient({ defaultOptions: { queries: { gcTime: Infinity } } })
  const { result } = renderHook(useApi, {
    wrapper: ({ children }: { children: ReactNode }) => (
      <QueryClientProvider client={queryClient}>
        <ApiProvider>{children}</ApiProvider>
      </QueryClientProvider>
    ),
  })
  // A renewed token is ignored until the session is authenticated, so this wait must come first.
  await waitFor(() => expect(result.current).toMatchObject({ playerId: '7', accessToken: 'first' }))

  // The socket must authenticate with this token, because the service no longer accepts the old one.
  act(() => mockListeners.token('renewed'))
  expect(result.current.accessToken).toBe('renewed')

  queryClient.setQueryData(['wallet', 'balance'], { balance: 12 })
  // Player 7 gives way to none, which empties the cache.
  act(() => mockListeners.end())
  expect(result.current).toMatchObject({ ready: true, authenticated: false })
  expect(result.current.accessToken).toBeUndefined()
  expect(queryClient.getQueryData(['wallet', 'balance'])).toBeUndefined()
})
