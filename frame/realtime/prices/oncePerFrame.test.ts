/*
 * Calls the wrapped function every 10 ms through one simulated second and bounds how often it
 * runs, then expects a single later call to run once more.
 */
import { oncePerFrame } from './oncePerFrame'

test('a busy caller is heard once per rest, and its last word is never lost', () => {
  jest.useFakeTimers()
  const run = jest.fn()
  const call = oncePerFrame(run, 250)
  for (let ms = 0; ms < 1_000; ms += 10) {
    call()
    jest.advanceTimersByTime(10)
  }
  expect(run.mock.calls.length).toBeGreaterThanOrEqual(3)
  expect(run.mock.calls.length).toBeLessThanOrEqual(5)

  const before = run.mock.calls.length
  call()
  jest.advanceTimersByTime(300)
  expect(run).toHaveBeenCalledTimes(before + 1)
})
