/*
 * Drives the hook with a fake clock that starts 20 seconds past noon, and reads its result as
 * milliseconds since noon. This shows when it re-renders and which minute or moment it returns.
 */
import { learnServiceTime } from '@quorvex/platform/serviceTime'
import { act, renderHook } from '@testing-library/react-native'
import { AppState } from 'react-native'
import { useNow } from './useNow'

const MINUTE = 60_000
const START = new Date('2026-03-05T12:00:20.000Z').getTime()
const NOON = START - 20_000

beforeEach(() => jest.useFakeTimers({ now: START }))
afterEach(() => jest.useRealTimers())

function renderUseNow(...moments: (number | undefined)[]) {
  const draw = jest.fn()
  const { result, unmount } = renderHook(() => {
    draw()
    return useNow(...moments)
  })
  const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms))
  return { time: () => result.current - NOON, draws: () => draw.mock.calls.length, pass, unmount }
}

test('useNow re-renders every minute and at the given moments', () => {
  const { time, draws, pass, unmount } = renderUseNow(START + 5_000, START - 10_000, undefined)
  // The latest moment that has passed, 12:00:10, wins over the start of the minute.
  expect(time()).toBe(10_000)
  pass(4_999)
  expect(draws()).toBe(1)
  pass(1)
  expect(time()).toBe(25_000)
  pass(35_000)
  expect(time()).toBe(MINUTE)
  pass(MINUTE)
  expect(time()).toBe(2 * MINUTE)
  // The first render, the moment at 12:00:25 and two full minutes make four.
  expect(draws()).toBe(4)
  unmount()
  expect(jest.getTimerCount()).toBe(0)
})

test('useNow shows the current time as soon as the app returns from the background', () => {
  const listen = jest.spyOn(AppState, 'addEventListener')
  const { time } = renderUseNow(START + 5_000)
  // This moves the clock without firing timers, as if they had been suspended in the background.
  jest.setSystemTime(START + 10 * MINUTE)
  act(() => listen.mock.calls[0]?.[1]('active'))
  expect(time()).toBe(10 * MINUTE)
})

test('useNow corrects a device clock that is hours fast, and continues from there', () => {
  const { time, pass, unmount } = renderUseNow()
  const isNow = (now: number) => act(() => learnServiceTime(new Date(now).toUTCString()))
  isNow(START - 180 * MINUTE)
  expect(time()).toBe(-180 * MINUTE)
  pass(MINUTE)
  expect(time()).toBe(-179 * MINUTE)
  // The learned time isn't part of the hook, so it is set back to the device's clock.
  isNow(Date.now())
  unmount()
})
