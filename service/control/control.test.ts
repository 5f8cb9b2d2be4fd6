/*
 * Tests the control endpoints from the outside: each test changes something through `/control` and
 * then checks the effect with the requests that an app would make. A new service is opened before
 * each test and closed after it, so players, faults and clock changes don't carry over. Whatever
 * the service writes to its log is collected in `log`, which one test searches for secrets.
 */
import { playersIn } from '@quorvex/service/players'
import { openService, type TestService } from '@quorvex/service/testing'

let service: TestService
let log: string

beforeEach(async () => {
  // Cleared before the service opens, so that the log holds the lines of the current test only.
  log = ''
  service = await openService({
    write: line => {
      log += line
    },
  })
})
afterEach(() => service.close())

const ME = '/players/v1/players/player/me'

/**
 * Returns just the body. A test that cares about the status makes the call itself.
 */
const newPlayer = async (body: object = {}) =>
  (await service.call('/control/players', { body })).body

test('a player created through the controls has the requested money and profile', async () => {
  const { call } = service
  // The three amounts differ, so that a mix-up between the purses would show.
  const one = await newPlayer({ username: 'rosa', cash: 125.5, promo: 12.5, practice: 5 })
  const balance = await call('/players/v1/players/player/balance/me', { token: one.access_token })
  expect(balance.body.player_balance).toMatchObject({
    balance: 125.5,
    promo_balance: '12.5',
    free_market_balance: 5,
  })
  const me = async (token: string) => (await call(ME, { token })).body.player
  expect(await me(one.access_token)).toMatchObject({ username: 'rosa', vouched_status: 'verified' })

  const bare = await newPlayer({ verified: false, first_name: '', email: '', password: '' })
  expect(await me(bare.access_token)).toMatchObject({
    first_name: '',
    verified: false,
    no_password: true,
    vouched_status: 'unverified',
  })
  // Usernames are compared without regard to case, so "Rosa" clashes with "rosa".
  expect((await call('/control/players', { body: { username: 'Rosa' } })).status).toBe(409)
  // The total stays zero although the player was given money, because the ledger books every gift
  // against a counterpart.
  expect((await call('/control/audit')).body).toMatchObject({ balanced: true, total_cents: 0 })
})

test('the controls can expire tokens, end sessions and advance the clock', async () => {
  const { call } = service
  const { player_id, access_token, refresh_token } = await newPlayer()
  const refresh = (token: string) =>
    call('/players/v1/players/tokens/token/refresh', { body: { refresh_token: token } })
  const act = (action: string) => call('/control/tokens', { body: { player_id, action } })

  // Expiring ends the access token but leaves the refresh token usable, as the renewal below
  // shows.
  await act('expire')
  expect((await call(ME, { token: access_token })).status).toBe(401)
  const renewed = (await refresh(refresh_token)).body
  expect((await call(ME, { token: renewed.access_token })).status).toBe(200)
  // After 31 minutes even the renewed access token has run out.
  await call('/control/clock', { body: { advance_ms: 31 * 60_000 } })
  expect((await call(ME, { token: renewed.access_token })).status).toBe(401)
  // Revoking goes further than expiring: the latest refresh token stops working too.
  await act('revoke')
  expect((await refresh(renewed.refresh_token)).status).toBe(401)
})

test('an injected fault affects only the requests that it was set up for', async () => {
  const { call } = service
  const [one, other] = [await newPlayer(), await newPlayer()]
  const me = async ({ access_token }: { access_token: string }) =>
    (await call(ME, { token: access_token })).status

  // The path is a prefix of the one requested, and that is enough for a match.
  const fault = {
    path: '/players/v1/players/player',
    player_id: one.player_id,
    status: 503,
    times: 2,
  }
  await call('/control/faults', { body: fault })
  // The calls run from left to right, so their order matters. The other player's request comes
  // first and doesn't use up the fault: the next two requests still fail, and the third succeeds.
  expect([await me(other), await me(one), await me(one), await me(one)]).toEqual([
    200, 503, 503, 200,
  ])

  // Faults also apply to paths that have no route.
  await call('/control/faults', { body: { path: '/payments', status: 200, body: { orders: [] } } })
  expect((await call('/payments/v1/orders')).body).toEqual({ orders: [] })

  // Nine times is more than the test needs, so a later 200 means that a fault was cleared, not
  // used up.
  for (const { player_id } of [one, other])
    await call('/control/faults', { body: { player_id, path: ME, status: 500, times: 9 } })
  await call(`/control/faults?player_id=${one.player_id}`, { method: 'DELETE' })
  expect([await me(one), await me(other)]).toEqual([200, 500])
  await call('/control/faults', { method: 'DELETE' })
  expect(await me(other)).toBe(200)
})

test('a dropped request isn’t processed, but one whose response is dropped or replaced is', async () => {
  const { app, call } = service
  // A real connection is needed here, because `fetch` has to see it break. Port 0 lets the system
  // choose a free one.
  const origin = await app.listen({ port: 0, host: '127.0.0.1' })
  const { access_token } = await newPlayer()
  const changePhone = (phone: string) =>
    fetch(`${origin}/players/v1/players/player/phone/update`, {
      method: 'POST',
      headers: {
        'x-api-key': 'test',
        distinctid: 'test',
        sessionid: 'test',
        'content-type': 'application/json',
        authorization: `Bearer ${access_token}`,
      },
      body: JSON.stringify({ phone }),
    })

  // Each fault applies once by default, so it is spent on the next phone change. Each change uses
  // a number of its own, so that a code found later can come from that request only.
  await call('/control/faults', { body: { path: '/players', drop: true } })
  await expect(changePhone('5559870001')).rejects.toThrow()
  expect((await call('/control/codes?to=5559870001')).status).toBe(404)

  // The client sees the same broken connection as before, but this time the code was sent, so the
  // request did its work.
  await call('/control/faults', { body: { path: '/players', drop: 'answer' } })
  await expect(changePhone('5559870002')).rejects.toThrow()
  expect((await call('/control/codes?to=5559870002')).status).toBe(200)

  // `works` lets the request take effect before its response is replaced.
  const failure = { path: '/players', works: true, status: 500, body: { message: 'Busy.' } }
  await call('/control/faults', { body: failure })
  const answer = await changePhone('5559870003')
  expect([answer.status, await answer.json()]).toEqual([500, { message: 'Busy.' }])
  expect((await call('/control/codes?to=5559870003')).status).toBe(200)
})

test('requests are recorded in full, but their secrets don’t appear in the log', async () => {
  const { call, world } = service
  const { access_token, refresh_token, password, username } = await newPlayer()
  // Requests to `/control` aren't recorded, so the journal may still be empty, and 0 then stands
  // for its beginning.
  const before = (await call('/control/requests')).body.at(-1)?.seq ?? 0
  const authorization = `Basic ${Buffer.from(`${username}:${password}`).toString('base64')}`
  const login = await call('/players/v1/authenticate/login', {
    body: { attribute: 'username' },
    headers: { authorization },
  })
  await call(`/players/v1/players/tokens/token/refresh`, { body: { refresh_token } })
  await call('/players/v1/players/player/email/update', {
    token: login.body.login_response.access_token,
    body: { email: 'new@quorvex.example' },
  })
  // The body is deliberately broken JSON that contains the password, as an error message about it
  // could quote the input. The query string carries a secret too.
  await call('/players/v1/players/player/reset/password?secret=query', { body: `{"${password}` })

  const recorded = (await call(`/control/requests?since=${before}`)).body
  // The journal, unlike the log, keeps credentials unchanged, so that tests can check what was
  // sent.
  expect(recorded[0]).toMatchObject({ method: 'POST', headers: { authorization } })
  expect(recorded[1].body).toEqual({ refresh_token })

  // Shows that the log was captured at all. Otherwise the checks below would pass on an empty one.
  expect(log).toContain('/players/v1/authenticate/login')
  const secrets = [password, authorization, access_token, refresh_token, 'secret=query']
  for (const secret of [...secrets, ...playersIn(world).sentCodes.values()]) {
    expect(log).not.toContain(secret)
  }
})

test('the controls refuse requests from other machines', async () => {
  // The injected request claims an address outside the loopback range, which the hook on the
  // `/control` scope refuses before any route runs.
  const answer = await service.app.inject({ url: '/control/audit', remoteAddress: '192.0.2.7' })
  expect(answer.statusCode).toBe(403)
})

test('the controls can set up a wallet, clear its deposits and reset its limits', async () => {
  const { call } = service
  const { player_id, access_token: token } = await newPlayer({ cash: 100 })
  const stage = (body: object) => call('/control/payments', { body: { player_id, ...body } })
  const read = async (path: string) => (await call(`/payments/v1/${path}`, { token })).body

  await stage({ methods: ['card', 'bank'], instant_limit: 40 })
  expect((await read('settings/me')).wallet_settings).toMatchObject({
    agreed_to_terms: true,
    pin: 'set',
  })
  const { accounts } = await read('accounts/me')
  const card = accounts.find((account: { account_type: string }) => account.account_type === 'card')
  // Deposits 100 by card. The other 4.5 of the total never reaches the balance.
  await call('/payments/v1/orders/order/create', {
    token,
    body: {
      item_order: {
        items: [{ item_id: (await read('items/identifier/deposit')).item.item_id }],
        amount: 100,
        total_amount: 104.5,
        location: { latitude: 40.71, longitude: -74.01 },
      },
      transaction: {
        account_id: card.account_id,
        qv_client_id: '0.5',
        cvv: '123',
        billing_address_id: card.default_billing_address_id,
      },
    },
  })
  const cash = async () =>
    (await call('/players/v1/players/player/balance/me', { token })).body.player_balance.balance
  // Of the deposit of 100, just the instant limit of 40 is available at once: 100 + 40 = 140.
  expect(await cash()).toBe(140)
  await stage({ clear: true, reset: 'day' })
  // Clearing releases the remaining 60, which makes 200.
  expect(await cash()).toBe(200)
  expect((await read('limits/deposit/me')).deposit_limit.last_days_card_deposits).toBe(0)
})

// Either an `origin` header or a `sec-fetch-site` other than "none" is enough for a refusal. The
// second row has no origin, so it depends on the other header alone.
test.each([
  [
    'the controls refuse a page of another site',
    { origin: 'https://elsewhere.example', 'sec-fetch-site': 'cross-site' },
    403,
  ],
  [
    'the controls refuse an image or form of another site, which sends no origin',
    { 'sec-fetch-site': 'cross-site' },
    403,
  ],
  ['the controls refuse the app’s own pages', { 'sec-fetch-site': 'same-site' }, 403],
  ['the controls accept a URL that is typed into the browser', { 'sec-fetch-site': 'none' }, 200],
])('%s', async (_who, headers, status) => {
  expect((await service.call('/control/requests', { headers })).status).toBe(status)
})
