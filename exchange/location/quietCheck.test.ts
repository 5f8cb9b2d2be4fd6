/*
 * Tests when the quiet check hook starts another check by itself. The store's resolveIfGranted is
 * replaced with a mock, so no check runs and the tests set the resulting status and failure count
 * directly.
 */
import { onlineManager } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import { useLocationStore } from './useLocationStore'
import { useQuietLocationCheck } from './useQuietLocationCheck'

jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ authenticated: true }) }))

test('after a reconnect, an unavailable location is checked again, but not a blocked one', () => {
  const resolveIfGranted = jest.fn()
  useLocationStore.setState({ status: 'unavailable', resolveIfGranted })
  renderHook(useQuietLocationCheck)
  const reconnect = () => {
    // The manager notifies its listeners only when the value changes, so it has to go offline
    // first.
    onlineManager.setOnline(false)
    onlineManager.setOnline(true)
  }
  reconnect()
  expect(resolveIfGranted).toHaveBeenCalledTimes(1)
  useLocationStore.setState({ status: 'blocked' })
  reconnect()
  expect(resolveIfGranted).toHaveBeenCalledTimes(1)
})

test('a location check that failed temporarily is retried at growing intervals, any other isn’t', () => {
  jest.useFakeTimers()
  const resolveIfGranted = jest.fn()
  const end = (unanswered: number) =>
    act(() =>
      useLocationStore.setState({
        status: 'unavailable',
        temporaryFailures: unanswered,
        resolveIfGranted,
      }),
    )
  renderHook(useQuietLocationCheck)
  for (const [unanswered, longestMs] of [
    [1, 3_000],
    [2, 6_000],
    [9, 30_000],
  ] as const) {
    resolveIfGranted.mockClear()
    end(unanswered)
    // Accepts any delay from half the limit up to the limit: after one failure, nothing at 1,499
    // ms and one call by 3,000 ms.
    jest.advanceTimersByTime(longestMs / 2 - 1)
    expect(resolveIfGranted).not.toHaveBeenCalled()
    jest.advanceTimersByTime(longestMs / 2 + 1)
    expect(resolveIfGranted).toHaveBeenCalledTimes(1)
  }
  // A count of 0 schedules no retry, so the single call from the last round remains.
  end(0)
  jest.advanceTimersByTime(600_000)
  expect(resolveIfGranted).toHaveBeenCalledTimes(1)
  jest.useRealTimers()
})
