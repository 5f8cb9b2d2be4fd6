/*
 * Feeds response dates to `learnServiceTime` while the device's clock stands still, and checks
 * what `serviceTime` returns then. The cases of the table share one copy of the module and its
 * offset, so each begins by learning the same date. The last test loads a copy of its own.
 */
import { learnServiceTime, serviceTime } from './serviceTime'

const NOW = Date.parse('2026-11-01T12:00:00Z')

test.each([
  [
    'is 7 minutes ahead if the device’s clock is 7 minutes slow',
    'Sun, 01 Nov 2026 12:07:00 GMT',
    7 * 60,
  ],
  [
    'is 10 minutes behind if the device’s clock is 10 minutes fast',
    'Sun, 01 Nov 2026 11:50:00 GMT',
    -10 * 60,
  ],
  ['equals the device’s if a response is only 3 seconds old', 'Sun, 01 Nov 2026 11:59:57 GMT', 0],
  ['stays corrected after a response without a date', null, 7 * 60],
])('the service’s time %s', (_case, date, aheadSeconds) => {
  jest.spyOn(Date, 'now').mockReturnValue(NOW)
  // Gives the second date an offset of 7 minutes to replace or keep. 11:59:57 is only 3 seconds
  // off, within the tolerance, so it sets the offset back to 0; null parses to NaN and changes
  // nothing.
  learnServiceTime('Sun, 01 Nov 2026 12:07:00 GMT')
  learnServiceTime(date)
  expect(serviceTime().getTime()).toBe(NOW + aheadSeconds * 1_000)
})

test('the latest of several responses that may be cached sets the service’s time, and notifies the listeners', () => {
  jest.spyOn(Date, 'now').mockReturnValue(NOW)
  // In the shared copy, the table has left an offset of 7 minutes, and 09:00 would be ignored as
  // older than that.
  jest.isolateModules(() => {
    const clock: typeof import('./serviceTime') = require('./serviceTime')
    const onCorrected = jest.fn()
    clock.onTimeCorrected(onCorrected)
    const readDate = (date: string) => clock.learnServiceTime(date, { mayBeOld: true })
    const offsetMinutes = () => (clock.serviceTime().getTime() - NOW) / 60_000
    readDate('Sun, 01 Nov 2026 09:00:00 GMT')
    expect(offsetMinutes()).toBe(-180)
    // An older response from a cache.
    readDate('Sun, 01 Nov 2026 08:00:00 GMT')
    expect(offsetMinutes()).toBe(-180)
    readDate('Sun, 01 Nov 2026 10:00:00 GMT')
    expect(offsetMinutes()).toBe(-120)
    expect(onCorrected).toHaveBeenCalledTimes(2)
  })
})
