import type { OrderPlacementResult } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useSubmission } from './useSubmission'

const queryClient = new QueryClient()
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

afterEach(() => queryClient.clear())

test('a refused order leads back to its ticket, ready for another swipe', async () => {
  const place = (): Promise<OrderPlacementResult> => Promise.reject(new Error('Closed'))
  const { result } = renderHook(() => useSubmission(useWrite({ mutationFn: place })), { wrapper })
  const { attempt } = result.current
  act(() =>
    result.current.submit(undefined, { hash: 'a', mode: 'buy', amount: 10, priceCents: 40 }),
  )
  expect(result.current.progress.isSubmitting).toBe(true)
  await waitFor(() => expect(result.current.progress.error?.message).toBe('Closed'))
  act(() => result.current.progress.onRetry())
  expect(result.current).toMatchObject({ sent: undefined, attempt: attempt + 1 })
})
