/** The device's storage, which survives when the app is closed. */
const mockDevice = { storage: new Map<string, string>(), secureStore: new Map<string, string>() }

/**
 * Reads `mockDevice[name]` inside each call instead of once, because some tests replace the whole
 * map. An app that is already open then sees the new contents. A missing key gives null, which
 * `storedPlayerId` turns into undefined.
 */
function mockStore(name: keyof typeof mockDevice) {
  return {
    get: async (key: string) => mockDevice[name].get(key) ?? null,
    set: async (key: string, value: string) => void mockDevice[name].set(key, value),
    remove: async (key: string) => void mockDevice[name].delete(key),
  }
}

/**
 * Isn't reset between apps or tests, so two apps never get the same id. That lets a test tell a
 * new session id from a kept install id. Jest moves the `jest.mock` calls to the top of the file,
 * and their factories may refer to outer variables like these because the names start with "mock".
 */
let mockIdCount = 0

/**
 * The session listeners of the apps opened in the current test. The array lives outside the app's
 * modules, so it connects apps that otherwise share no module state.
 */
const mockTabs: (() => void)[] = []

// The factories run again when a module is required after `jest.resetModules`. The new stores
// still read the same `mockDevice`, so stored values survive a restart of the app.
jest.mock('@quorvex/platform/storage', () => ({ storage: mockStore('storage') }))
jest.mock('@quorvex/platform/secureStore', () => ({ secureStore: mockStore('secureStore') }))
jest.mock('@quorvex/platform/otherTabs', () => ({
  otherTabs: {
    // Calls the listeners synchronously, including the one that the posting tab registered itself.
    // A test that expects silence in the posting tab therefore also checks that the tab disregards
    // its own change.
    postSessionChange: () => {
      for (const listener of mockTabs) listener()
    },
    onSessionChange: (listener: () => void) => mockTabs.push(listener),
  },
}))
jest.mock('@quorvex/platform/randomId', () => ({ randomId: () => `id-${++mockIdCount}` }))

const REFRESH = '/players/v1/players/tokens/token/refresh'
/**
 * 31,536,000,000 ms is 365 days of 86,400,000 ms, so both dates are far enough from now that the
 * length of a test run can't change which one counts as expired.
 */
const NEXT_YEAR = new Date(Date.now() + 31_536_000_000).toISOString()
const LAST_YEAR = new Date(Date.now() - 31_536_000_000).toISOString()

type MockResponse = { status: number; body?: unknown }
/**
 * `authorization` is null if the request had no such header, which is how the tests recognize a
 * request without a token.
 */
type ReceivedRequest = { path: string; authorization: string | null; body: unknown }

/**
 * Simulates the players service, with one player. Their first tokens are "access-1" and "refresh-1". Each
 * refresh issues the next pair and revokes the last one.
 */
const backEnd = {
  pair: 1,
  accessExpired: false,
  received: [] as ReceivedRequest[],
  /** Responses that replace the normal ones, keyed by path. "silence" means that the connection fails. */
  scripted: new Map<string, MockResponse | 'silence'>(),
  /** Runs before the response to a token refresh. */
  duringRefresh: async (): Promise<unknown> => undefined,

  // The hook runs before the scripted response is looked up, so a delayed refresh can still end in
  // a scripted refusal. A scripted response leaves `pair` as it is: after `scripted.clear()`, the
  // refresh token that the app still holds works again.
  async respond({ path, authorization, body }: ReceivedRequest): Promise<MockResponse | 'silence'> {
    if (path === REFRESH) await backEnd.duringRefresh()
    const scripted = backEnd.scripted.get(path)
    if (scripted) return scripted
    if (path !== REFRESH) {
      // Accepts the access token of the latest pair and no older one. With `pair` at 2, "Bearer
      // access-1" gets 401 and "Bearer access-2" gets 200, unless `accessExpired` is set. The body
      // repeats the path, so a test can see which request a result belongs to.
      const isKnown = authorization === `Bearer access-${backEnd.pair}` && !backEnd.accessExpired
      return { status: isKnown ? 200 : 401, body: path }
    }
    // Searches the whole serialized body, so the simulation doesn't depend on the name of the
    // field. The quotes are part of the search: "refresh-1" must not match inside "refresh-10". A
    // refresh request needs a body, because `JSON.stringify(undefined)` gives no string to search.
    const isCurrent = JSON.stringify(body).includes(`"refresh-${backEnd.pair}"`)
    if (!isCurrent) return { status: 401, body: { message: 'Unknown token' } }
    // Moving to the next pair is what revokes the last one. If the same refresh token is sent
    // twice, the first request gets 200 and the second 401.
    backEnd.pair += 1
    backEnd.accessExpired = false
    return { status: 200, body: tokens(backEnd.pair) }
  },
}

/**
 * Serves both as the response to a refresh and as the expected value in assertions. The player is
 * the same in all pairs, as a refresh doesn't change who is signed in.
 */
function tokens(pair: number) {
  return {
    access_token: `access-${pair}`,
    refresh_token: `refresh-${pair}`,
    expire_datetime: NEXT_YEAR,
    player_id: '7',
  }
}

/**
 * Includes requests that failed or got no response, because a call is recorded before it is
 * answered.
 */
function requestsTo(path: string): ReceivedRequest[] {
  return backEnd.received.filter(call => call.path === path)
}

/** Opens the app in a new process, on the same device. */
async function openApp() {
  // Resetting the registry gives the app new module state, such as the session count and the
  // bearer token, while the device, the tabs and the service carry on. An app opened earlier keeps
  // its own modules, so two calls in one test act as two browser tabs. There must be no `await`
  // before the last `requireActual`: another `openApp` could reset the registry in between, and
  // this app would mix modules of two instances.
  jest.resetModules()
  const { APIOverrides } = jest.requireActual<typeof import('./index')>('./index')
  const { service } =
    jest.requireActual<typeof import('../transport/service')>('../transport/service')
  const { request } = jest.requireActual<typeof import('../transport/http')>('../transport/http')
  const { authLogin } = jest.requireActual<typeof import('../signIn')>('../signIn')
  const started = await APIOverrides.start('PRODUCTION_PROXY')
  return { ...service('AUTH_SVC_API'), session: APIOverrides, started, request, authLogin }
}

/**
 * The expiry is stored under `auth_expire_time`, the key that `storedTokens` reads, although the
 * token bundle calls it `expire_datetime`. The tokens are those of pair 1, which the service
 * accepts at the start of a test.
 */
function storeSession(expire_datetime: string) {
  const { access_token, refresh_token, player_id } = tokens(1)
  const stored = { access_token, refresh_token, player_id, auth_expire_time: expire_datetime }
  mockDevice.secureStore = new Map(Object.entries(stored))
}

beforeEach(() => {
  mockDevice.storage.clear()
  mockDevice.secureStore.clear()
  // Empties the array in place, because the mock of the other tabs holds on to this same array.
  // Otherwise apps from earlier tests would still react to session changes.
  mockTabs.length = 0
  // Changes the existing object, since its own functions refer to `backEnd` by name. The list and
  // the map are new, so nothing recorded or scripted carries over.
  Object.assign(backEnd, {
    pair: 1,
    accessExpired: false,
    received: [],
    scripted: new Map(),
    duringRefresh: async () => undefined,
  })
  // Keeps just the path of the URL. Scripted responses and `requestsTo` therefore ignore the host
  // and the query.
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, options = {}) => {
    const call = {
      path: new URL(String(url)).pathname,
      authorization: new Headers(options.headers).get('authorization'),
      body: options.body && JSON.parse(String(options.body)),
    }
    backEnd.received.push(call)
    const response = await backEnd.respond(call)
    // `fetch` rejects with a TypeError when the connection fails, whereas an HTTP error status
    // resolves normally. The client has to tell these two cases apart.
    if (response === 'silence') throw new TypeError('Network request failed')
    // Without a scripted body, `JSON.stringify` returns undefined and the response is empty, so
    // cases such as `{ status: 503 }` also cover a response that isn't JSON.
    return new Response(JSON.stringify(response.body), { status: response.status })
  })
})

describe('when the app starts', () => {
  test('the install id stays the same, and the session id is new', async () => {
    const { session, started } = await openApp()
    expect(await session.getDistinctID()).toBe(started.distinct_id)
    const again = await openApp()
    expect(again.started).toMatchObject({ authenticated: false, distinct_id: started.distinct_id })
    expect(again.started.session_id).not.toBe(started.session_id)
  })

  test('a stored session is restored without a request', async () => {
    storeSession(NEXT_YEAR)
    const { started, get } = await openApp()
    expect(started).toMatchObject({ authenticated: true, ...tokens(1) })
    // The stored date is in the future, so `restoreSession` returns before it reaches
    // `refreshTokens`. The request that follows shows that the bearer token was set all the same.
    expect(backEnd.received).toEqual([])
    await expect(get('/v1/me')).resolves.toBe('/players/v1/me')
  })

  test('an expired session gets new tokens, and stores them', async () => {
    storeSession(LAST_YEAR)
    const { started } = await openApp()
    expect(started).toMatchObject({ authenticated: true, ...tokens(2) })
    // The second start finds pair 2 with a date in the future and needs no refresh. The count of
    // one below therefore covers both starts, and would be higher if the new tokens or their date
    // hadn't been stored.
    expect((await openApp()).started).toMatchObject({ authenticated: true, ...tokens(2) })
    expect(requestsTo(REFRESH)).toHaveLength(1)
  })

  test.each<[string, MockResponse | 'silence', boolean]>([
    ['continues if the service doesn’t respond', 'silence', true],
    ['continues if the service fails', { status: 503 }, true],
    ['continues after too many requests', { status: 429 }, true],
    ['continues after a response without a token', { status: 200, body: {} }, true],
    ['ends if the service refuses to refresh the tokens', { status: 401 }, false],
  ])('an expired session %s', async (_promise, response, continues) => {
    storeSession(LAST_YEAR)
    // The stored date makes the app refresh at the start, and this flag makes the service reject
    // "access-1" too. Without it, the later read would succeed with the old token and wouldn't
    // show that a refresh is tried again.
    backEnd.accessExpired = true
    backEnd.scripted.set(REFRESH, response)
    const { started, get } = await openApp()
    expect(started.authenticated).toBe(continues)

    // The scripted response didn't use up "refresh-1". If the session continues, the read gets
    // 401, refreshes to pair 2 and succeeds. If it was refused, the tokens are gone and the read
    // fails.
    backEnd.scripted.clear()
    const read = await get('/v1/me').catch(() => undefined)
    expect(read).toBe(continues ? '/players/v1/me' : undefined)
  })

  test.each([
    ['gives all pending requests the new token', undefined, 'access-2'],
    ['ends the session if it is refused', { status: 401 }, undefined],
  ])('a token refresh slower than the app’s start %s', async (_promise, refusal, token) => {
    storeSession(LAST_YEAR)
    backEnd.accessExpired = true
    let endRefresh = () => {}
    // Holds back the response until the test calls `endRefresh`, so the two-second limit in
    // `restoreSession` wins the race. The timers are real, so each of these cases takes at least
    // that long.
    backEnd.duringRefresh = () =>
      new Promise<void>(resolve => {
        endRefresh = resolve
      })
    if (refusal) backEnd.scripted.set(REFRESH, refusal)
    const { started, get, session } = await openApp()
    // The start resolves with the old tokens and their past date, because the refresh is still
    // running.
    expect(started).toMatchObject({ authenticated: true, ...tokens(1), expire_datetime: LAST_YEAR })

    const ended = jest.fn()
    session.onSessionEnd(ended)
    const reads = Promise.allSettled([get('/v1/me'), get('/v1/name')])
    endRefresh()
    const status = refusal ? 'rejected' : 'fulfilled'
    expect(await reads).toMatchObject([{ status }, { status }])
    // Lets work that is still queued after the reads finish before the storage and the listener
    // are checked.
    await new Promise(setImmediate)
    expect(requestsTo(REFRESH)).toHaveLength(1)
    expect(mockDevice.secureStore.get('access_token')).toBe(token)
    expect(ended).toHaveBeenCalledTimes(refusal ? 1 : 0)
  })

  test('two browser tabs that open with an expired session both stay signed in', async () => {
    storeSession(LAST_YEAR)
    let other: Awaited<ReturnType<typeof openApp>> | undefined
    // Replaces itself first, so that the second tab's own refresh isn't held up by opening a third
    // tab. The second tab uses "refresh-1" and stores pair 2 while the first tab's request waits.
    // The first tab is then refused, but finds "refresh-2" in storage instead of the token it
    // sent, so it restores the session again with pair 2 rather than ending it.
    backEnd.duringRefresh = async () => {
      backEnd.duringRefresh = async () => undefined
      other = await openApp()
    }
    const one = await openApp()
    expect([one, other].map(tab => tab?.started.authenticated)).toEqual([true, true])
  })
})

describe('while signed in', () => {
  // Runs after the outer `beforeEach`, which would otherwise clear these tokens. The date is in
  // the future, so opening the app sends no request, and a test can set `accessExpired` afterwards
  // to make the next request fail.
  beforeEach(() => storeSession(NEXT_YEAR))

  test('requests that fail with 401 at the same time share one token refresh, and each is retried once', async () => {
    const { get, post } = await openApp()
    backEnd.accessExpired = true
    const responses = await Promise.all([get('/v1/me'), post('/v1/name', { first_name: 'Ada' })])

    expect(responses).toEqual(['/players/v1/me', '/players/v1/name'])
    expect(requestsTo(REFRESH)).toHaveLength(1)
    const name = { path: '/players/v1/name', body: { first_name: 'Ada' } }
    // `toEqual` also checks the number of entries: one attempt with the old token and one retry
    // with the new one, both with the same body.
    expect(requestsTo('/players/v1/name')).toEqual([
      { ...name, authorization: 'Bearer access-1' },
      { ...name, authorization: 'Bearer access-2' },
    ])
    expect((await openApp()).started).toMatchObject(tokens(2))
  })

  test('a 401 that arrives after a token refresh causes no second refresh', async () => {
    const { get, post } = await openApp()
    backEnd.accessExpired = true
    let refuseLate = () => {}
    const isLate = new Promise<void>(resolve => {
      refuseLate = resolve
    })
    const { respond } = backEnd
    // Applies to the first request alone. Its 401 is decided at once, while "access-1" is expired,
    // but delivered only after `refuseLate`. By then the other request has already brought in pair
    // 2, so the late one just has to be sent again with "access-2".
    jest.spyOn(backEnd, 'respond').mockImplementationOnce(async call => {
      const refusal = await respond(call)
      await isLate
      return refusal
    })
    const read = get('/v1/me')
    await expect(post('/v1/name')).resolves.toBe('/players/v1/name')
    refuseLate()
    await expect(read).resolves.toBe('/players/v1/me')
    expect(requestsTo(REFRESH)).toHaveLength(1)
  })

  test('a revoked session rejects all requests, and ends only in the browser tab that sent them', async () => {
    const [{ get, session }, other] = [await openApp(), await openApp()]
    const [ended, endedInOtherTab] = [jest.fn(), jest.fn()]
    session.onSessionEnd(ended)
    other.session.onSessionEnd(endedInOtherTab)
    backEnd.accessExpired = true
    backEnd.scripted.set(REFRESH, { status: 401 })
    const calls = await Promise.allSettled([get('/v1/me'), get('/v1/name')])
    const reason = expect.objectContaining({ message: 'Unable to authenticate request' })
    expect(calls).toEqual([
      { status: 'rejected', reason },
      { status: 'rejected', reason },
    ])
    // A refused refresh leaves no token to retry with, so the request isn't sent a second time.
    expect(requestsTo('/players/v1/me')).toHaveLength(1)
    expect(ended).toHaveBeenCalledTimes(1)
    expect(endedInOtherTab).not.toHaveBeenCalled()
    // `player_id` is the key that `removeTokens` leaves behind. An empty store here would mean
    // that the session had ended as a sign-out.
    expect([...mockDevice.secureStore.keys()]).toEqual(['player_id'])
  })

  test('a session continues if the device has stored no player id', async () => {
    mockDevice.secureStore.delete('player_id')
    const { get } = await openApp()
    // Without a stored id, `tabPlayer` is undefined and `isTabPlayerStored` returns true. The
    // second round checks that the state left by the first refresh also allows another one.
    for (const _renewal of [1, 2]) {
      backEnd.accessExpired = true
      await expect(get('/v1/me')).resolves.toBe('/players/v1/me')
    }
    expect(requestsTo(REFRESH)).toHaveLength(2)
  })

  test('a session continues while the service can’t be reached', async () => {
    const { get, session } = await openApp()
    const ended = jest.fn()
    session.onSessionEnd(ended)
    backEnd.accessExpired = true
    backEnd.scripted.set(REFRESH, 'silence')
    await expect(get('/v1/me')).rejects.toThrow('Unable to authenticate request')
    backEnd.scripted.clear()
    // The failed attempt never reached the point where the service changes the pair, so
    // "refresh-1" is still valid and this request can renew the session.
    await expect(get('/v1/me')).resolves.toBe('/players/v1/me')
    expect(ended).not.toHaveBeenCalled()
  })

  test('a request that fails again after the token refresh rejects with that error', async () => {
    const { get } = await openApp()
    // Applies to the first attempt and to the retry, while the refresh in between succeeds. The
    // caller must get the service's own error, and two requests in total prove that there is no
    // loop.
    backEnd.scripted.set('/players/v1/me', { status: 401, body: { message: 'Not you' } })
    await expect(get('/v1/me')).rejects.toMatchObject({
      status: 401,
      response: { data: { message: 'Not you' } },
    })
    expect(requestsTo('/players/v1/me')).toHaveLength(2)
  })

  test('a player who signs out during a token refresh stays signed out', async () => {
    const { get, session } = await openApp()
    backEnd.accessExpired = true
    // Signs out while the refresh request is open. The service then still answers with a valid
    // pair 2, which the app has to drop: the empty store below shows that it wasn't saved.
    backEnd.duringRefresh = () => session.logoutApp()

    await expect(get('/v1/me')).rejects.toThrow('Unable to authenticate request')
    expect(mockDevice.secureStore.size).toBe(0)
    await expect(get('/v1/name')).rejects.toMatchObject({ status: 401 })
    expect(requestsTo('/players/v1/name')).toMatchObject([{ authorization: null }])
  })

  test('a token refresh for the previous player doesn’t affect the next one', async () => {
    const { get, session } = await openApp()
    const next = { access_token: 'access-8', refresh_token: 'refresh-8', player_id: '8' }
    backEnd.accessExpired = true
    backEnd.duringRefresh = () => session.authenticateApp(next, { cache: true })

    await expect(get('/v1/me')).rejects.toThrow('Unable to authenticate request')
    expect(Object.fromEntries(mockDevice.secureStore)).toMatchObject(next)
    // The simulated service knows only its own numbered pairs and would answer "access-8" with
    // 401, so this response is scripted. The assertion is about the header that was sent.
    backEnd.scripted.set('/players/v1/name', { status: 200, body: {} })
    await get('/v1/name')
    expect(requestsTo('/players/v1/name')).toMatchObject([{ authorization: 'Bearer access-8' }])
  })

  test('two browser tabs share refreshed tokens', async () => {
    const [one, other] = [await openApp(), await openApp()]
    backEnd.accessExpired = true
    await one.get('/v1/me')
    // This tab still holds "access-1" and "refresh-1", which the first tab's refresh has revoked.
    // It can succeed only with the tokens that are in storage now.
    await expect(other.get('/v1/me')).resolves.toBe('/players/v1/me')
    backEnd.accessExpired = true
    await expect(one.get('/v1/me')).resolves.toBe('/players/v1/me')
  })

  test.each([
    ['signed the player out', {}],
    ['signed someone else in', { access_token: 'a', refresh_token: 'r', player_id: '8' }],
  ])('a token refresh ends the session if another browser tab has %s', async (_case, stored) => {
    const { get, session } = await openApp()
    const ended = jest.fn()
    session.onSessionEnd(ended)
    backEnd.accessExpired = true
    // Changes the storage without posting a session change, so the open tab can find out only when
    // it tries to refresh. The stored id is then missing or "8" instead of "7". The storage must
    // stay untouched, as it may hold somebody else's session.
    mockDevice.secureStore = new Map(Object.entries(stored))

    await expect(get('/v1/me')).rejects.toThrow('Unable to authenticate request')
    expect(Object.fromEntries(mockDevice.secureStore)).toEqual(stored)
    expect(ended).toHaveBeenCalledTimes(1)
  })

  test('signing out ends the session in other browser tabs immediately, and only once', async () => {
    const [one, other] = [await openApp(), await openApp()]
    const ended = { here: jest.fn(), there: jest.fn() }
    one.session.onSessionEnd(ended.here)
    other.session.onSessionEnd(ended.there)
    await one.session.logoutApp()
    await one.session.logoutApp()
    await new Promise(process.nextTick)
    expect(ended.there).toHaveBeenCalledTimes(1)
    expect(ended.here).not.toHaveBeenCalled()

    await other.get('/v1/me').catch(() => undefined)
    expect(requestsTo('/players/v1/me')).toMatchObject([{ authorization: null }])
  })

  test.each([
    ['the same player signs in again', '7', { ended: 0, found: 0 }],
    ['another player signs in', '8', { ended: 1, found: 1 }],
    ['another player signs in after a sign-out', '8', { ended: 1, found: 1 }],
  ])('other browser tabs show the right player when %s', async (how, player_id, expected) => {
    const [one, other] = [await openApp(), await openApp()]
    const [ended, found] = [jest.fn(), jest.fn()]
    other.session.onSessionEnd(ended)
    other.session.onSignInElsewhere(found)
    // Compares the text of the table row, so a change to that text has to be made here as well.
    if (how === 'another player signs in after a sign-out') await one.session.logoutApp()
    const next = { access_token: 'access-8', refresh_token: 'refresh-8', player_id }
    // The date in the future matters: with a past one, `start` below would try to refresh with
    // "refresh-8", which the simulated service refuses.
    await one.session.authenticateApp({ ...next, expire_datetime: NEXT_YEAR }, { cache: true })
    await new Promise(process.nextTick)

    expect({ ended: ended.mock.calls.length, found: found.mock.calls.length }).toEqual(expected)
    const again = await other.session.start('PRODUCTION_PROXY')
    expect(again).toMatchObject({ authenticated: true, player_id })
  })

  test('a 403 without a message says that the session has expired, and no 403 ends the session', async () => {
    const { get } = await openApp()
    // Returns the error as a value, so that the test can compare its message in one case and its
    // response in the other.
    const refuse = (body?: object) => {
      backEnd.scripted.set('/players/v1/me', { status: 403, body })
      return get('/v1/me').catch(error => error)
    }
    expect(await refuse({})).toEqual(new Error('Authenication session has expired.'))
    const refusal = await refuse({ message: 'Members only' })
    expect(refusal).toHaveProperty('response.data.message', 'Members only')
    expect(mockDevice.secureStore.get('access_token')).toBe('access-1')
  })

  test('a request to another host carries no token, even after a 401', async () => {
    const { request } = await openApp()
    backEnd.scripted.set('/upload', { status: 401 })
    const upload = request({
      method: 'POST',
      url: 'https://images.example/upload',
      headers: { Authorization: undefined },
    })
    await expect(upload).rejects.toMatchObject({ status: 401 })
    // The list must have exactly this one entry, so the 401 led neither to a token refresh nor to
    // a retry, although a player is signed in.
    expect(backEnd.received).toMatchObject([{ path: '/upload', authorization: null }])
  })

  test('a wrong password resolves to the service’s refusal, and is sent only once', async () => {
    const { authLogin } = await openApp()
    const login = '/players/v1/authenticate/login'
    const login_response = { result: 'fail', message: 'Wrong password' }
    backEnd.scripted.set(login, { status: 401, body: { login_response } })
    const credentials = { value: 'ada', password: 'café1234' }
    expect(await authLogin({ attribute: 'username' }, credentials)).toEqual(login_response)

    const [{ authorization } = { authorization: null }, ...others] = backEnd.received
    expect(others).toEqual([])
    // In Latin-1 "é" is one byte, in UTF-8 it is two, so the encoded header would differ. The
    // plain letters alone wouldn't reveal which encoding was used.
    expect(authorization).toBe(`Basic ${Buffer.from('ada:café1234', 'latin1').toString('base64')}`)
  })
})

test.each([
  ['is unregistered once, later, with a token of the player who signed out', 'nobody'],
  ['stays registered if somebody else has signed in since', 'another'],
])('a device that couldn’t be unregistered at sign-out %s', async (_promise, next) => {
  storeSession(NEXT_YEAR)
  const { session } = await openApp()
  // Has to come before the sign-out, because it copies the refresh token from the storage that the
  // sign-out empties.
  await session.keepSignedOutToken()
  await session.logoutApp()
  // Without a response there are neither new tokens nor a refusal, so `withSignedOutToken` keeps
  // the stored token for a later attempt.
  backEnd.scripted.set(REFRESH, 'silence')
  const unregisterDevice = jest.fn(async (_accessToken: string) => undefined)
  await session.withSignedOutToken('install', unregisterDevice)
  expect(unregisterDevice).not.toHaveBeenCalled()

  backEnd.scripted.clear()
  const { session: later } = await openApp()
  if (next === 'another') {
    await later.authenticateApp({ ...tokens(1), player_id: '8' }, { cache: true })
    // Signs out again so that `isSignedIn` is false. Otherwise `withSignedOutToken` would return
    // early for that reason, and the test wouldn't show that the sign-in discarded the kept token.
    await later.logoutApp()
  }
  // The second call must find no token left. The first one uses "refresh-1", which the failed
  // attempt didn't use up, and so passes on "access-2".
  for (const _time of [1, 2]) await later.withSignedOutToken('install', unregisterDevice)
  expect(unregisterDevice.mock.calls).toEqual(next === 'nobody' ? [['access-2']] : [])
  expect(mockDevice.secureStore.size).toBe(0)
})

test('a sign-in without a refresh token fails and stores nothing', async () => {
  const { session, get } = await openApp()
  const { refresh_token: _missing, ...rest } = tokens(1)
  expect(await session.authenticateApp(rest, { cache: true })).toEqual({ result: 'fail' })
  expect(mockDevice.secureStore.size).toBe(0)
  // The 401 shows that the rejected sign-in didn't leave its access token in memory either:
  // "access-1" would have been accepted here.
  await expect(get('/v1/me')).rejects.toMatchObject({ status: 401 })
})
