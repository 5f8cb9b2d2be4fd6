/*
 * Checks the inbox through its routes, while the news itself is created by calling `notify`
 * directly. Each test opens its own service, so players, positions and unread counts never carry
 * over. The tests cover paging, merging, preferences and the ownership of devices.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import type { News } from './inbox'
import { notify } from './notifications'

let service: TestService

beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

const INBOX = '/players/v2/notifications'

function newReader() {
  const { player, token } = service.join()
  // `news` is spread last, so a test can replace the default category or add a `mergeKey`.
  const tell = (title: string, news: Partial<News> = {}) =>
    notify(service.world, player, { title, category: 'social.follows', ...news })
  const read = async (query = '') => (await service.call(`${INBOX}${query}`, { token })).body
  const titles = ({ notifications }: { notifications: { title: string }[] }) =>
    notifications.map(({ title }) => title)
  return { player, token, tell, read, titles }
}

test('the next page of the inbox continues where the last one ended, even after new notifications', async () => {
  const { tell, read, titles } = newReader()
  for (const title of ['1', '2', '3', '4', '5']) tell(title)
  const first = await read('?limit=2')
  expect(titles(first)).toEqual(['5', '4'])
  tell('6')
  // The cursor is the position of "4". "6" has a higher position, so it is filtered out and shifts
  // nothing: 3, 2 and 1 remain, and the limit of 2 keeps 3 and 2. Paging by offset would show "4"
  // again.
  const second = await read(`?limit=2&cursor=${first.next_cursor}`)
  expect(titles(second)).toEqual(['3', '2'])
  const last = await read(`?limit=2&cursor=${second.next_cursor}`)
  // Only "1" is left, which is no more than the limit, so there is no next cursor. The unread
  // count covers the whole inbox, including "6", which none of these pages showed.
  expect(last).toMatchObject({ next_cursor: null, unread_count: 6 })
  expect(titles(last)).toEqual(['1'])
})

test('notifications about the same thing are merged until they are read', async () => {
  const { token, tell, read, titles } = newReader()
  tell('Ana follows you', { mergeKey: 'followers' })
  tell('A reply', { category: 'social.mentions' })
  // Merging keeps the notification's id but gives it a new position, so it moves ahead of the
  // reply.
  tell('Ana and Bo follow you', { mergeKey: 'followers' })
  const { notifications } = await read()
  expect(notifications).toMatchObject([
    { title: 'Ana and Bo follow you', event_count: 2 },
    { title: 'A reply', event_count: 1 },
  ])

  const [{ notification_id }] = notifications
  const marked = await service.call(`${INBOX}/read`, { token, body: { ids: [notification_id] } })
  expect(marked.body).toEqual({ unread_count: 1 })
  // The earlier notification with this key is read by now, so this one gets an id of its own.
  // Archiving the old id below therefore leaves it in the inbox.
  tell('Cy follows you', { mergeKey: 'followers' })
  expect(titles(await read('?unread=1'))).toEqual(['Cy follows you', 'A reply'])
  expect(titles(await read('?category=social.mentions'))).toEqual(['A reply'])

  await service.call(`${INBOX}/archive`, { token, body: { ids: [notification_id] } })
  expect((await service.call(`${INBOX}/read`, { token, body: { all: true } })).body).toEqual({
    unread_count: 0,
  })
  expect(titles(await read())).toEqual(['Cy follows you', 'A reply'])
})

test('notification preferences change together or not at all', async () => {
  const { token } = newReader()
  const put = (body: object) => service.call(`${INBOX}/preferences`, { method: 'PUT', token, body })
  const off = (category: string) => ({ category, channel: 'push', enabled: false })

  // The allowed change comes first on purpose: if changes were applied while they are checked,
  // `trading.fills` would already be off when the locked category is refused.
  const refused = await put({ updates: [off('trading.fills'), off('account.security')] })
  expect(refused.status).toBe(422)
  const { body } = await service.call(`${INBOX}/preferences`, { token })
  expect(body.matrix).toMatchObject({ 'trading.fills': { push: true }, marketing: { push: false } })
  expect(body.locked).toEqual([{ category: 'account.security', reason: expect.any(String) }])

  const changed = (await put({ updates: [off('trading.fills')] })).body
  expect(changed.matrix['trading.fills'].push).toBe(false)
  // Quiet hours need both ends or neither.
  expect((await put({ quiet_start: '22:00', quiet_end: null })).status).toBe(422)
  // `Intl.DateTimeFormat` throws on an unknown time zone, so a stored one would break later pushes
  // during the check for quiet hours.
  const nowhere = { quiet_start: '21:00', quiet_end: '06:00', timezone: 'Mars/Olympus' }
  expect((await put(nowhere)).status).toBe(400)
  expect((await put({ quiet_start: '22:00', quiet_end: '07:00' })).body.quiet_end).toBe('07:00')
  expect((await put({ quiet_start: null, quiet_end: null })).body.quiet_start).toBeNull()
})

test('a device belongs to the player who registered it last', async () => {
  const [first, second] = [newReader(), newReader()]
  const device = { install_id: 'phone', kind: 'expo', platform: 'android' }
  // The order matters: the second registration takes the phone away from the first player.
  for (const { token } of [first, second]) {
    await service.call(`${INBOX}/devices`, { token, body: device })
  }
  const devicesOf = async (token: string) =>
    (await service.call(`${INBOX}/devices`, { token })).body.devices
  expect(await devicesOf(first.token)).toEqual([])
  expect(await devicesOf(second.token)).toMatchObject([{ device_id: 'phone', status: 'active' }])
})
