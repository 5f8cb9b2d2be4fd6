/*
 * Drives the hook through several names and checks which of them it reports.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useNextStep } from './useNextStep'

test('the next step of a window is reported, but not a name that changes before the first frame', async () => {
  jest.useFakeTimers()
  // Long enough for one frame at 60 per second, so the name just rendered counts as shown.
  const draw = () => act(() => jest.advanceTimersByTimeAsync(20))
  const tell = jest.fn()
  const { rerender } = renderHook((name: string) => useNextStep(name, tell), {
    initialProps: 'Deposit complete',
  })
  rerender('Add funds')
  await draw()
  expect(tell).not.toHaveBeenCalled()
  rerender('Pay with')
  await draw()
  rerender('Add funds')
  expect(tell.mock.calls).toEqual([['Pay with'], ['Add funds']])
  jest.useRealTimers()
})
