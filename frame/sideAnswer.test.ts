/*
 * Checks when `useSideAnswer` tells "awaited", "here" or "late", on fake timers so that no test
 * really waits. The steps put its patience above 1,000 ms and at no more than 1,500.
 */
import { useSideAnswer } from '@quorvex/frame'
import { act, renderHook } from '@testing-library/react-native'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms))

function openPage(name: string, isHere = false) {
  const { result, rerender } = renderHook((here: boolean) => useSideAnswer(name, here), {
    initialProps: isHere,
  })
  // `told` reads `result.current` anew at each call, because a value taken out once would stay
  // that of the first render.
  return { told: () => result.current, arrive: () => rerender(true) }
}

test('an answer that comes soon is shown with the page', () => {
  const page = openPage('soon')
  wait(1_000)
  expect(page.told()).toBe('awaited')
  page.arrive()
  wait(1_000)
  expect(page.told()).toBe('here')
})

test('one that hangs holds up no page, and what comes late takes no room there', () => {
  const first = openPage('hanging')
  wait(1_500)
  expect(first.told()).toBe('late')
  // Nor does the player wait anew on the next page.
  const second = openPage('hanging')
  expect(second.told()).toBe('late')

  first.arrive()
  second.arrive()
  expect([first.told(), second.told()]).toEqual(['late', 'late'])
  expect(openPage('hanging', true).told()).toBe('here')
})
