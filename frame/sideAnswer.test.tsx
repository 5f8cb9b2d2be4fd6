/*
 * Checks `useSideAnswer` with real queries on fake timers. The pages of one `service` share a
 * client and a key, so they wait for the same call, which hangs until `arrive` resolves it.
 * Patience counts from when that call was first awaited, not from when a page opened.
 */
import { useSideAnswer } from '@quorvex/frame'
import { QueryClient, QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

/**
 * The async form also lets promise callbacks run, which a resolved read needs to reach the hook.
 */
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

/** Pages that all ask for the same answer; the next call comes once the last one has. */
function service() {
  const queryClient = new QueryClient({ defaultOptions: { queries: { retry: false } } })
  let answer = () => {}
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const readTips = () =>
    new Promise(resolve => {
      // Each run of the read leaves its own resolver here, so `arrive` answers the latest call.
      answer = () => resolve('tips')
    })
  const openPage = () => {
    const { result, unmount } = renderHook(
      () => useSideAnswer(useQuery({ queryKey: ['guidance'], queryFn: readTips })),
      { wrapper },
    )
    return { told: () => result.current, leave: unmount }
  }
  const arrive = () => {
    answer()
    return wait(0)
  }
  return { wrapper, openPage, arrive, forget: () => queryClient.clear() }
}

test('an answer that comes soon is shown with the page', async () => {
  const { openPage, arrive } = service()
  const page = openPage()
  await wait(1_000)
  expect(page.told()).toBe('awaited')
  await arrive()
  await wait(1_000)
  expect(page.told()).toBe('here')
})

test('one that hangs holds up no page, and what comes late takes no room there', async () => {
  const { openPage, arrive } = service()
  const first = openPage()
  await wait(1_500)
  expect(first.told()).toBe('late')
  // Nor does the player wait anew on the next page.
  const second = openPage()
  // The call has been awaited for 1,500 ms already, so no time is left and the effect gives up at
  // once.
  expect(second.told()).toBe('late')

  await arrive()
  expect([first.told(), second.told()]).toEqual(['late', 'late'])
  // The tips are cached by now, so this page has nothing pending, even if the query reads them
  // again in the background.
  expect(openPage().told()).toBe('here')
})

test('whoever left before it came waits for it again, minutes later', async () => {
  const { openPage, arrive, forget } = service()
  const page = openPage()
  await wait(100)
  page.leave()
  await arrive()
  await wait(300_000)
  forget()
  // With the cache cleared, a new call begins. Patience is kept by the call's promise, so the
  // minutes since the first call don't count.
  expect(openPage().told()).toBe('awaited')
})

test('what is no read is awaited just as long', async () => {
  const { wrapper } = service()
  // Without `refetch` there is no call to look up, so the hook counts from an object of its own.
  // It still needs the wrapper for its query client.
  const { result } = renderHook(() => useSideAnswer({ isPending: true }), { wrapper })
  expect(result.current).toBe('awaited')
  await wait(1_500)
  expect(result.current).toBe('late')
})
