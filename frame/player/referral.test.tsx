/*
 * Checks that a change in the player's verification reaches the referral query. The faked service
 * calls answer according to one shared flag, which the test flips between its two waits.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { meQueryKey } from './me'
import { useMyReferral } from './referral'

/**
 * Jest hoists the mocks above this line and accepts an outer variable in their factories only if
 * its name begins with `mock`.
 */
let mockIsVerified = false

jest.mock('@quorvex/frame/session', () => ({
  useApi: () => ({ ready: true, authenticated: true }),
}))
jest.mock('@quorvex/api', () => ({
  getPlayerProfile: async () => ({
    player: { player_id: 7, vouched_status: mockIsVerified ? 'verified' : 'unverified' },
  }),
  getMyReferral: async () =>
    mockIsVerified ? { status: 'approved', claimable: true } : { status: 'requested' },
}))

test('a reward can be claimed as soon as the player is verified', async () => {
  const queryClient = new QueryClient()
  const { result } = renderHook(useMyReferral, {
    wrapper: ({ children }: { children: ReactNode }) => (
      <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
    ),
  })
  await waitFor(() => expect(result.current.data?.status).toBe('requested'))

  mockIsVerified = true
  // The referral's own key isn't invalidated, and its answer would otherwise stay fresh for five
  // minutes.
  await queryClient.invalidateQueries({ queryKey: meQueryKey })
  await waitFor(() => expect(result.current.data?.claimable).toBe(true))
  queryClient.clear()
})
