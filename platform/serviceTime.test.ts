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
