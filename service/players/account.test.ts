/*
 * Checks the rules of player accounts: age, e-mail addresses, usernames, hidden real names,
 * passwords, settings and tips. The age rules are called directly with a fixed time, while the
 * other tests mainly send requests to a service that is opened afresh for each test. Some tests
 * also reach into the service's state, to read a code that was sent or to change a player without
 * a request.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { isUnderAge, validateBirthDate } from './identity/ages'
import { newShortToken, useShortToken } from './signIn/credentials'
import { hashPassword } from './signIn/passwords'
import { openSession } from './signIn/sessions'
import { playersIn } from './state'

/**
 * Assigned before each test, so it can only be used inside tests and not while the file loads.
 */
let service: TestService

beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/**
 * Noon UTC is 2 AM in Hawaii, so July 15 has begun there too. The birthdays a day before and after
 * it are clear cases in either zone.
 */
const NOW = Date.parse('2026-07-15T12:00:00Z')

test.each([
  ['a player who turned 18 yesterday is of age', '2008-07-14', false],
  ['a player who turns 18 tomorrow is under age', '2008-07-16', true],
  ['a player without a date of birth counts as under age', '', true],
])('%s', (_who, dob, under) => {
  expect(isUnderAge(dob, NOW)).toBe(under)
})

test('a player comes of age when the birthday begins in Hawaii, the last time zone', () => {
  // Hawaii is ten hours behind UTC all year. At 09:59 UTC it is still 23:59 on July 14 there, and
  // a minute later the birthday begins.
  expect(isUnderAge('2008-07-15', Date.parse('2026-07-15T09:59:00Z'))).toBe(true)
  expect(isUnderAge('2008-07-15', Date.parse('2026-07-15T10:00:00Z'))).toBe(false)
})

// In order: a day that 2001 didn't have, missing zeros, a time after the date, a date after NOW,
// one too long ago, and no date at all.
test.each(['2001-02-29', '2001-2-1', '2001-02-01T00:00', '2027-01-01', '1899-01-01', 'soon'])(
  '"%s" is refused as a date of birth',
  date => {
    expect(() => validateBirthDate(date, NOW)).toThrow()
  },
)

test('an e-mail address is verified by its code, and then no other player can verify it', async () => {
  const { join, call, world } = service
  const [rosa, copycat] = [join(), join()]
  // The blank and the capital letter are deliberate. The code is filed under the trimmed,
  // lower-case address, and the answer shows that form too.
  const update = (token: string) =>
    call('/players/v1/players/player/email/update', {
      token,
      body: { email: ' Rosa@quorvex.example' },
    })
  // The default is evaluated at each call, so it finds the code that was sent last.
  const confirm = (token: string, code = playersIn(world).sentCodes.get('rosa@quorvex.example')) =>
    call('/players/v1/players/player/email/confirm', { token, body: { token: code } })

  await update(copycat.token)
  // Read before Rosa asks for a code, because the map has room for only one per address.
  const copycatsCode = playersIn(world).sentCodes.get('rosa@quorvex.example')
  expect((await update(rosa.token)).body.player).toMatchObject({
    email: 'rosa@quorvex.example',
    verified: false,
  })
  // A wrong code doesn't spoil the right one, which works in the next request.
  expect((await confirm(rosa.token, 'wrong')).status).toBe(400)
  expect((await confirm(rosa.token)).body.player.verified).toBe(true)
  // The copycat uses the code from his own request, so the 409 is about the address being taken. A
  // wrong code gives 400.
  expect((await confirm(copycat.token, copycatsCode)).status).toBe(409)
  expect(copycat.player.verified).toBe(false)
})

test('usernames are unique regardless of case, and verified players can’t change their real names', async () => {
  const { join, call } = service
  join({ username: 'Rosa' })
  const { token, player } = join({ username: 'milo' })
  const edit = (path: string, body: object) =>
    call(`/players/v1/players/player/${path}`, { token, body })

  // Asking whether a name is free answers with `valid: false`, while trying to take it is refused
  // with 409.
  expect(
    (await edit('attribute/valid', { attribute: 'username', attribute_value: 'ROSA' })).body,
  ).toEqual({ valid: false })
  expect((await edit('username/update', { username: 'rosa' })).status).toBe(409)
  // The name differs from the player's own only in case, so the search for duplicates must leave
  // out the player who asks.
  expect((await edit('username/update', { username: 'Milo' })).status).toBe(200)
  expect((await edit('username/update', { username: 'no blanks' })).status).toBe(422)

  // Set directly on the player's record, which the following requests then see. From here on the
  // name, date of birth and e-mail address are fixed, but the username isn't.
  player.vouched_status = 'verified'
  expect((await edit('name/update', { first_name: 'A', last_name: 'B' })).status).toBe(422)
  expect((await edit('dob/update', { dob: '1990-01-01' })).status).toBe(422)
  expect((await edit('email/update', { email: 'new@quorvex.example' })).status).toBe(422)
  expect((await edit('username/update', { username: 'still_free' })).status).toBe(200)
})

test('players can be found by username, but not by their real names, which stay hidden', async () => {
  const { join, call } = service
  const { player } = join({ username: 'rosa', first_name: 'Ada', last_name: 'Lindqvist' })
  const { player_id } = player
  // The player who searches follows the other one, so the empty answers below can't be put down to
  // a missing connection.
  const { token } = join({ follows: new Map([[player_id, 1]]) })
  const ask = (path: string, body: object) => call(`/players/v1/players/${path}`, { token, body })
  const suggest = async (text: string) =>
    (await call(`/social/v2/social/people/suggest?q=${text}`, { token })).body.people
  const find = (search_value: string) => ask('player/search/value', { search_value })

  expect((await find('Lindqvist')).body.players).toEqual([])
  // The search ignores the `@` and the case, and the start of a username is enough.
  const answers = [await find('@Ro'), await ask('bulk/get', { player_ids: [player_id] })]
  for (const { body } of answers) {
    expect(body.players).toMatchObject([{ player_id, show_name: 'rosa' }])
    // Searches the whole answer as text, so that a real name fails the test in whichever field it
    // turns up.
    expect(JSON.stringify(body)).not.toMatch(/Ada|Lindqvist/)
  }
  // A search by real name would let followers guess the name letter by letter.
  expect([await suggest('Ada'), await suggest('L')]).toEqual([[], []])
  // Shows that suggestions do work for this follower. Without it, the empty lists above would
  // prove little.
  expect(await suggest('Ro')).toMatchObject([{ player_id, name: 'rosa' }])
})

test('changing a password needs the current one, and signs out other devices', async () => {
  const { join, call, world } = service
  const { player, token } = join({ password: await hashPassword('old secret') })
  // A second session, with a registered device and a short token. All three must be gone after the
  // password changes, while the session that changes it goes on.
  const phone = openSession(world, player, 'phone').access_token
  const device = { install_id: 'phone', kind: 'expo', platform: 'android' }
  await call('/players/v2/notifications/devices', { token: phone, body: device })
  const { short_token } = newShortToken(world, player)
  const change = (body: object) =>
    call('/players/v1/players/player/password/create', { token, body })
  // The blanks are part of the password. The second change below gives them in `current_password`
  // and succeeds, so they were not trimmed.
  const wanted = { password: ' new secret ', re_password: ' new secret ' }

  // Leaving out the current password is refused just like a wrong one.
  expect((await change(wanted)).status).toBe(422)
  expect((await change({ ...wanted, current_password: 'wrong' })).status).toBe(422)
  expect((await change({ ...wanted, current_password: 'old secret' })).status).toBe(200)
  expect((await change({ ...wanted, current_password: ' new secret ' })).status).toBe(200)
  const me = '/players/v1/players/player/me'
  expect((await call(me, { token: phone })).status).toBe(401)
  expect((await call(me, { token })).status).toBe(200)
  expect(player.notifications.devices).toEqual([])
  expect(() => useShortToken(world, short_token, 'phone')).toThrow('expired')
})

test('a setting stores the chosen option, and refuses options that it doesn’t have', async () => {
  const { token } = service.join()
  const settings = (await service.call('/players/v1/settings/player/me', { token })).body.settings
  // Looks up the id by name in the service's own list, so the test doesn't depend on particular
  // ids.
  const idOf = (name: string) =>
    settings.find(({ setting }: { setting: string }) => setting === name).setting_id
  const save = (name: string, selected_option: string, status = 'active') =>
    service.call('/players/v1/settings/player/update', {
      token,
      body: { player_setting: { setting_id: idOf(name), selected_option, status } },
    })

  expect((await save('unit_size', '25')).status).toBe(200)
  expect((await save('unit_size', '-25')).status).toBe(422)
  expect((await save('balance_preference', 'gold')).status).toBe(422)
  // The list has just the two accepted choices: the refused `-25` and `gold` have neither replaced
  // nor added anything.
  expect((await save('balance_preference', 'zelto')).body.player_settings).toEqual([
    { setting_id: idOf('unit_size'), selected_option: '25', status: 'active' },
    { setting_id: idOf('balance_preference'), selected_option: 'zelto', status: 'active' },
  ])
  // Saving a setting as inactive removes the choice, which leaves one of two.
  expect((await save('unit_size', '', 'inactive')).body.player_settings).toHaveLength(1)
})

test('the settings and the notification preferences stay in sync', async () => {
  const { token } = service.join()
  const preferences = '/players/v2/notifications/preferences'
  const choose = (selected_option: string) =>
    service.call('/players/v1/settings/player/update', {
      token,
      body: { player_setting: { setting_id: '5', selected_option, status: 'active' } },
    })

  const off = { setting_id: '5', selected_option: 'off', status: 'active' }
  // One setting stands for several preferences: `off` stops the push messages about fills, but not
  // those about contest results.
  expect((await choose('off')).body.player_settings).toEqual([off])
  expect((await service.call(preferences, { token })).body.matrix).toMatchObject({
    'trading.fills': { push: false },
    'contests.results': { push: true },
  })

  // Turning on a single trading message contradicts `off`, so the stored choice has to disappear
  // from the settings.
  const updates = [{ category: 'trading.expiry', channel: 'push', enabled: true }]
  await service.call(preferences, { method: 'PUT', token, body: { updates } })
  const settings = await service.call('/players/v1/settings/player/me', { token })
  expect(settings.body.player_settings).toEqual([])
})

test('updates about the tips are merged: counts never fall, dismissals and first times stay', async () => {
  const { token } = service.join()
  const me = '/players/v1/guidance/me'
  const patch = (body: object) => service.call(me, { method: 'PATCH', token, body })
  await patch({ items: { prices: { seen: 2, version: 1, dismissedAt: '2026-01-02' } } })
  // Sends a lower count and no dismissal. The merge must keep `seen: 2` and the earlier
  // `dismissedAt`.
  await patch({ items: { prices: { seen: 1, version: 1 } }, evidence: { vouched: '2026-01-05' } })
  // The later date for `vouched` must not replace January 5, which was recorded first.
  await patch({ evidence: { vouched: '2026-01-09' }, intent: 'trade' })
  await service.call(`${me}/graduate`, { method: 'POST', token })
  expect((await service.call(me, { token })).body.guidance).toEqual({
    items: { prices: { seen: 2, version: 1, dismissedAt: '2026-01-02' } },
    evidence: { vouched: '2026-01-05' },
    intent: 'trade',
    graduatedAt: expect.any(String),
  })
  // A reset forgets the tips and the graduation, but keeps the evidence and the intent. toEqual
  // would fail if `graduatedAt` still had a value.
  const reset = await service.call(`${me}/reset`, { method: 'POST', token })
  expect(reset.body.guidance).toEqual({
    items: {},
    evidence: { vouched: '2026-01-05' },
    intent: 'trade',
  })
})
