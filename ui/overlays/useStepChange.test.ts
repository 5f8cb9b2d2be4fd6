/*
 * Renders the hook with a series of names and checks which ones reach the callback.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useStepChange } from './useStepChange'

test('the next step of a window is reported, but not a name that changes before the first frame', async () => {
  jest.useFakeTimers()
  // At 60 frames per second a frame takes under 17 ms, so 20 ms lets the hook record the current
  // name.
  const nextFrame = () => act(() => jest.advanceTimersByTimeAsync(20))
  const onStep = jest.fn()
  const { rerender } = renderHook((name: string) => useStepChange(name, onStep), {
    initialProps: 'Deposit complete',
  })
  rerender('Add funds')
  await nextFrame()
  expect(onStep).not.toHaveBeenCalled()
  rerender('Pay with')
  await nextFrame()
  rerender('Add funds')
  expect(onStep.mock.calls).toEqual([['Pay with'], ['Add funds']])
  jest.useRealTimers()
})
