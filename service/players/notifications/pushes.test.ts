import { type Device, type News, newInbox } from './inbox'
import { deliveryTo } from './pushes'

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
const at = (time: string) => new Date(`2026-10-20T${time}:00-04:00`)

test.each([
  ['sounds during the day', {}, {}, '12:00', 'loud'],
  ['is silent in quiet hours', {}, {}, '23:30', 'silent'],
  ['is silent after midnight too', {}, {}, '06:59', 'silent'],
  ['sounds again from their end on', {}, {}, '07:00', 'loud'],
  ['sounds at any hour about the account', {}, { category: 'account.security' }, '03:00', 'loud'],
  ['spares a player who looks at that order', { subject: 'order:88' }, {}, '12:00', 'none'],
  ['tells one who looks at another', { subject: 'order:89' }, {}, '12:00', 'loud'],
  ['spares a category that is off', {}, { category: 'marketing' }, '12:00', 'none'],
] as const)('a push %s', (_promise, device, news, time, delivery) => {
  const { preferences } = newInbox()
  Object.assign(preferences, overnight)
  preferences.matrix.marketing = { push: false, email: false }
  const heard = deliveryTo({ ...phone, ...device }, { ...fill, ...news }, preferences, at(time))
  expect(heard).toBe(delivery)
})
