import { learnServiceTime, serviceTime } from './serviceTime'

const NOW = Date.parse('2026-11-01T12:00:00Z')

test.each([
  ['is minutes slow', 'Sun, 01 Nov 2026 12:07:00 GMT', 7 * 60],
  ['is minutes fast', 'Sun, 01 Nov 2026 11:50:00 GMT', -10 * 60],
  ['is right, after an answer that took its time', 'Sun, 01 Nov 2026 11:59:57 GMT', 0],
  ['is slow, and an answer tells no time', null, 7 * 60],
])('a device whose clock %s', (_case, date, aheadSeconds) => {
  jest.spyOn(Date, 'now').mockReturnValue(NOW)
  learnServiceTime('Sun, 01 Nov 2026 12:07:00 GMT')
  learnServiceTime(date)
  expect(serviceTime().getTime()).toBe(NOW + aheadSeconds * 1_000)
})

test('a device that has only read anything knows the time, too, and is told when it turns out', () => {
  jest.spyOn(Date, 'now').mockReturnValue(NOW)
  jest.isolateModules(() => {
    const clock: typeof import('./serviceTime') = require('./serviceTime')
    const correct = jest.fn()
    clock.onTimeCorrected(correct)
    const read = (date: string) => clock.learnServiceTime(date, { mayBeOld: true })
    const minutesAhead = () => (clock.serviceTime().getTime() - NOW) / 60_000
    read('Sun, 01 Nov 2026 09:00:00 GMT')
    expect(minutesAhead()).toBe(-180)
    // An older response from a cache.
    read('Sun, 01 Nov 2026 08:00:00 GMT')
    expect(minutesAhead()).toBe(-180)
    read('Sun, 01 Nov 2026 10:00:00 GMT')
    expect(minutesAhead()).toBe(-120)
    expect(correct).toHaveBeenCalledTimes(2)
  })
})
