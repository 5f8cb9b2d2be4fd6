import type { OrderPlacementResult } from '@quorvex/api'
import { type SlipSelection, useSlip } from '@quorvex/exchange/slip'
import { useWrite } from '@quorvex/frame/writes'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useSubmission } from './useSubmission'

const outcome = { order_context_hash: 'a' } as SlipSelection
const told = { hash: 'a', mode: 'buy', amount: 10, priceCents: 40 } as const

const queryClient = new QueryClient()
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)

/** A ticket whose order has been sent. */
async function sendFrom(place: () => Promise<OrderPlacementResult>) {
  useSlip.getState().toggle(outcome)
  useSlip.getState().choose({ amount: '10' })
  const ticket = renderHook(
    () => useSubmission({ ...useWrite({ mutationFn: place }), isUnanswered: false }),
    { wrapper },
  )
  await act(async () => ticket.result.current.submit(undefined, told))
  return ticket
}

afterEach(() => {
  useSlip.getState().clear()
  queryClient.clear()
})

test('an order that has left can’t be sent again from a ticket that was drawn anew, as on a turned tablet', async () => {
  const { unmount } = await sendFrom(async () => ({}))
  unmount()
  expect(useSlip.getState()).toMatchObject({ selections: [], open: false })
})

test('whoever picks another price after a refusal goes on with their ticket', async () => {
  const { result } = await sendFrom(() => Promise.reject(new Error('Closed')))
  await waitFor(() => expect(result.current.progress.error).toBeDefined())
  act(() => useSlip.getState().toggle({ ...outcome, price: 0.5 }))
  expect(result.current.sent).toBeUndefined()
  expect(useSlip.getState().chosen).toEqual({ amount: '10' })
})
