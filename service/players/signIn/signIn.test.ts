/*
 * Signs players in through the HTTP routes of a service that is opened afresh for each test, and
 * checks the answers and the tokens that come out. Texted codes are read from `sentCodes` in the
 * players' state. A phone sign-in takes two calls, and the answer to the first is passed on to the
 * second. Time is the world's own clock, which the tests advance by hand to let tokens and limits
 * run out.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { playersIn } from '../state'
import { hashPassword } from './passwords'
import { openSession } from './sessions'

let service: TestService

beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

const TRY = '/players/v1/authenticate/strategy/try'
const VERIFY = '/players/v1/authenticate/strategy/identifier/verify'
const REFRESH = '/players/v1/players/tokens/token/refresh'
const ME = '/players/v1/players/player/me'

async function startPhone(phone: string, referral_code?: string) {
  const { body } = await service.call(TRY, {
    body: {
      auth_execution_request: {
        auth_strategy_id: '3',
        device_id: 'test-install',
        source: 'android',
        referral_code,
        attributes: [{ attribute: 'phone', value: phone, is_valid: true }],
      },
    },
  })
  return body
}

/**
 * `token` is the texted code here, not an access token. The whole first answer is sent back,
 * because it contains the `verification_session_id` that the code belongs to.
 */
const enter = (started: object, token: string) =>
  service.call(VERIFY, { body: { ...started, token } })
/**
 * Codes are listed by normalised number: after a sign-in with "(555) 123-4567", the code is found
 * under "5551234567".
 */
const codeOf = (to: string) => playersIn(service.world).sentCodes.get(to) ?? ''
const wrong = (code: string) => (code === '11111' ? '22222' : '11111')

test('a texted code creates a new player once, and later signs the same player in', async () => {
  const started = await startPhone('(555) 123-4567', 'kickoff')
  expect(started).toMatchObject({ result: 'success', new_player: true })

  const refused = await enter(started, wrong(codeOf('5551234567')))
  expect(refused).toMatchObject({ status: 400, body: { result: 'fail' } })
  expect(refused.body.access_token).toBeUndefined()

  // The wrong try didn't use up the waiting sign-in, so the right code still works. Success
  // deletes it, so the same request is refused further down.
  const entered = await enter(started, codeOf('5551234567'))
  expect(entered.body).toMatchObject({
    result: 'success',
    player_id: expect.stringMatching(/^\d+$/),
  })
  const me = await service.call(ME, { token: entered.body.access_token })
  expect(me.body.player).toMatchObject({ phone: '5551234567', no_password: true })

  expect((await enter(started, codeOf('5551234567'))).status).toBe(400)

  const again = await startPhone('5551234567')
  expect(again.new_player).toBe(false)
  const second = await enter(again, codeOf('5551234567'))
  expect(second.body.player_id).toBe(entered.body.player_id)
})

test.each([
  ['the code "kickoff"', 'kickoff'],
  ['an unknown code', 'nosuchone'],
])('a new player who signs up with %s gets the welcome offer', async (_whose, code) => {
  const started = await startPhone('5551234567', code)
  const { access_token } = (await enter(started, codeOf('5551234567'))).body
  const { body } = await service.call('/players/v2/referrals/mine', { token: access_token })
  // An unknown code isn't an error: the player ends up with "kickoff" and its 10, just like a
  // player who typed that code.
  expect(body.referral).toMatchObject({ referral_code: 'kickoff', promo_amount: 10 })
})

test('after ten wrong codes, even a new code is refused for a while', async () => {
  let started = await startPhone('5551234567')
  // Tries are counted by phone number, not by sign-in. That is why the fresh code below gets 429
  // although it is right.
  for (let tries = 0; tries < 10; tries++) await enter(started, wrong(codeOf('5551234567')))
  started = await startPhone('5551234567')
  expect((await enter(started, codeOf('5551234567'))).status).toBe(429)

  service.world.clock.advance(16 * 60_000)
  started = await startPhone('5551234567')
  expect((await enter(started, codeOf('5551234567'))).status).toBe(200)
})

test('a player can sign in with a password and a username, phone or confirmed e-mail address', async () => {
  // The colon must survive the split of "name:secret", and the "è" must survive the Latin-1 bytes
  // of the Basic header.
  const password = await hashPassword('caffè: 42')
  const owner = { username: 'Rosa', phone: '5551234567', email: 'rosa@quorvex.example', password }
  const { player } = service.join({ ...owner, verified: true })
  service.join({ email: owner.email, username: 'copycat' })

  const login = (attribute: string, value: string, secret = 'caffè: 42') =>
    service.call('/players/v1/authenticate/login', {
      body: { attribute },
      headers: {
        authorization: `Basic ${Buffer.from(`${value}:${secret}`, 'latin1').toString('base64')}`,
      },
    })

  // These differ from the stored values: another case in the username and e-mail address, and a
  // leading 1 in the phone number.
  for (const [attribute, value] of [
    ['username', 'rosa'],
    ['phone', '15551234567'],
    ['email', 'Rosa@quorvex.example'],
  ] as const) {
    const { body } = await login(attribute, value)
    expect(body.login_response).toMatchObject({ result: 'success', player_id: player.player_id })
  }

  const wrongPassword = await login('username', 'rosa', 'caffè: 43')
  const nobody = await login('username', 'nobody')
  const withoutPassword = await login('username', 'copycat')
  expect(wrongPassword).toEqual({ status: 401, body: expect.objectContaining({ result: 'fail' }) })
  // Compares whole responses, so an unknown name or a missing password can't be told from a wrong
  // password.
  expect(nobody).toEqual(wrongPassword)
  expect(withoutPassword).toEqual(wrongPassword)
})

test('an access token is valid for half an hour, and the refresh token rotates', async () => {
  const { world, call, join } = service
  const { token } = join()
  const first = [...playersIn(world).sessions.byRefresh.keys()][0]
  const refresh = (refresh_token: string | undefined) => call(REFRESH, { body: { refresh_token } })

  world.clock.advance(30 * 60_000)
  expect((await call(ME, { token })).status).toBe(401)

  const renewed = await refresh(first)
  expect(renewed.body.refresh_token).not.toBe(first)

  // The response was lost, and the player comes back much later.
  world.clock.advance(60_000)
  expect((await refresh(first)).body).toEqual(renewed.body)
  world.clock.advance(30 * 60_000)
  // The access token from the first renewal is 31 minutes old by now and has expired. The old
  // refresh token gets a new access token, but the refresh token stays the one from that renewal.
  const again = (await refresh(first)).body
  expect(again.refresh_token).toBe(renewed.body.refresh_token)
  renewed.body = again
  // This is the first use of the new tokens. It limits the old refresh token: that one still works
  // right afterwards, but not 31 seconds later.
  expect((await call(ME, { token: renewed.body.access_token })).status).toBe(200)

  // The app was closed before it stored the new tokens.
  expect((await refresh(first)).body).toEqual(renewed.body)
  world.clock.advance(31_000)
  expect((await refresh(first)).status).toBe(401)
  expect((await refresh(renewed.body.refresh_token)).status).toBe(200)
})

test('removing a device ends the session that sent the request, but not a newer one on that device', async () => {
  const { call, join, world } = service
  const { player } = join()
  const phone = openSession(world, player, 'phone')
  // A second, newer session on the same device. The DELETE request below carries the token of the
  // first one.
  const { access_token: token } = openSession(world, player, 'phone')
  const path = '/players/v2/notifications/devices/phone'
  await call(path, { method: 'DELETE', token: phone.access_token })

  expect((await call(ME, { token: phone.access_token })).status).toBe(401)
  expect((await call(REFRESH, { body: { refresh_token: phone.refresh_token } })).status).toBe(401)
  expect((await call(ME, { token })).status).toBe(200)
})

test('a texted code resets a forgotten password and signs out all devices', async () => {
  const { call, join } = service
  const password = await hashPassword('old password')
  const { token } = join({ phone: '5551234567', password })
  const ask = (attribute_value: string) =>
    call('/players/v1/players/player/forgot/password', {
      body: { attribute: 'phone', attribute_value },
    })
  const reset = (verify_code: string, device?: string) =>
    call('/players/v1/players/player/reset/password', {
      body: { password: 'new password', repassword: 'new password', verify_code },
      device,
    })

  // The response doesn't reveal whether a number has an account.
  expect(await ask('5559999999')).toEqual(await ask('5551234567'))
  // A reset is stored by install id, so even the right code fails from another install. Neither
  // this nor the wrong code uses up the reset.
  expect((await reset(codeOf('5551234567'), 'another install')).status).toBe(400)
  expect((await reset(wrong(codeOf('5551234567')))).status).toBe(400)
  expect((await reset(codeOf('5551234567'))).status).toBe(200)
  expect((await reset(codeOf('5551234567'))).status).toBe(400)
  expect((await call(ME, { token })).status).toBe(401)
})
