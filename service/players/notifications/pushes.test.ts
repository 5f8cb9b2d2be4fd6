/*
 * Runs `deliveryTo` on one base case, a fill on an open phone with overnight quiet hours. Each row
 * gives changes to the device, changes to the news, the local time and the expected delivery.
 */
import { type Device, type News, newInbox } from './inbox'
import { deliveryTo } from './pushes'

/**
 * The app is open here, but its subject differs from the fill's `order:88`, so the push isn't held
 * back.
 */
const phone: Device = {
  device_id: 'phone',
  platform: 'android',
  kind: 'expo',
  status: 'active',
  subject: 'app:foreground',
}
const fill: News = {
  title: 'Filled',
  category: 'trading.fills',
  link: { pathname: '/portfolio/order/[id]', params: { id: '88' } },
}
const overnight = { quiet_start: '22:00', quiet_end: '07:00', timezone: 'America/New_York' }
/**
 * New York is four hours behind UTC on this date, so `time` is the local time there. At 06:59
 * quiet hours aren't over yet, while 07:00 already counts as outside them.
 */
const at = (time: string) => new Date(`2026-10-20T${time}:00-04:00`)

test.each([
  ['sounds during the day', {}, {}, '12:00', 'loud'],
  ['is silent in quiet hours', {}, {}, '23:30', 'silent'],
  ['is silent in quiet hours after midnight', {}, {}, '06:59', 'silent'],
  ['sounds again when quiet hours end', {}, {}, '07:00', 'loud'],
  [
    'about the account sounds even in quiet hours',
    {},
    { category: 'account.security' },
    '03:00',
    'loud',
  ],
  [
    'isn’t sent to a player who is looking at its order',
    { subject: 'order:88' },
    {},
    '12:00',
    'none',
  ],
  [
    'sounds for a player who is looking at another order',
    { subject: 'order:89' },
    {},
    '12:00',
    'loud',
  ],
  ['isn’t sent for a category that is off', {}, { category: 'marketing' }, '12:00', 'none'],
] as const)('a push notification %s', (_promise, device, news, time, delivery) => {
  const { preferences } = newInbox()
  Object.assign(preferences, overnight)
  preferences.matrix.marketing = { push: false, email: false }
  const result = deliveryTo({ ...phone, ...device }, { ...fill, ...news }, preferences, at(time))
  expect(result).toBe(delivery)
})
