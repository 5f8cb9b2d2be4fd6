/*
 * Runs countdowns on fake timers and checks their text, the moments when it changes and the expiry
 * callback. The clock starts at `NOW` and moves only through `wait`, so the remaining times are
 * exact.
 */
import { act, render, screen } from '@testing-library/react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Countdown } from './Countdown'

const MINUTE_MS = 60_000
const NOW = Date.UTC(2026, 8, 13, 15)

beforeEach(() => {
  jest.useFakeTimers({ now: NOW })
})

/**
 * `act` applies the state updates that the timers cause before the next check.
 */
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms))

test('a countdown shows the remaining seconds, and calls onExpire once', () => {
  const expire = jest.fn()
  render(<Countdown to={NOW + 65_000} prefix="Closes in" onExpire={expire} />, {
    wrapper: ThemeProvider,
  })
  expect(screen.getByText('Closes in 1m 5s')).toBeOnTheScreen()
  wait(1_000)
  expect(screen.getByText('Closes in 1m 4s')).toBeOnTheScreen()
  expect(expire).not.toHaveBeenCalled()

  // 64 seconds are left and 70 pass, so time runs on beyond the deadline without a second call.
  wait(MINUTE_MS + 10_000)
  expect(screen.getByText('Closed')).toBeOnTheScreen()
  expect(expire).toHaveBeenCalledTimes(1)
})

test('a countdown changes each minute, and in the last hour each second', () => {
  render(<Countdown to={NOW + 61 * MINUTE_MS} />, { wrapper: ThemeProvider })
  // The first change is due when exactly 60 minutes are left. One millisecond earlier the text
  // must be the same.
  wait(MINUTE_MS - 1)
  expect(screen.getByText('1h 1m')).toBeOnTheScreen()
  wait(1)
  expect(screen.getByText('1h 0m')).toBeOnTheScreen()
  // From 60 minutes, 59 minutes and 55 seconds pass, which leaves 5 seconds.
  wait(59 * MINUTE_MS + 55_000)
  expect(screen.getByText('5s')).toBeOnTheScreen()
  wait(5_000)
  expect(screen.getByText('Closed')).toBeOnTheScreen()
})

test('a countdown to an invalid date never expires', () => {
  const expire = jest.fn()
  render(<Countdown to="soon" onExpire={expire} />, { wrapper: ThemeProvider })
  // The remaining time is NaN here, and NaN <= 0 is false.
  wait(MINUTE_MS)
  expect(screen.getByText('—')).toBeOnTheScreen()
  expect(expire).not.toHaveBeenCalled()
})
