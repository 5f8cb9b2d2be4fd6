/** What players, sign-in, payments, links and social send and make of the answers. */
import * as Api from './'

jest.mock('@quorvex/platform/storage', () => ({}))
jest.mock('@quorvex/platform/secureStore', () => ({}))
jest.mock('@quorvex/platform/randomId', () => ({}))

const { NotificationsV2Api } = Api

const fetched = jest.spyOn(globalThis, 'fetch')

function answerWith(status: number, body?: unknown) {
  fetched.mockImplementation(async () => new Response(JSON.stringify(body), { status }))
}

beforeEach(() => {
  fetched.mockClear()
  answerWith(200, { count: 3 })
  Api.APIOverrides.setEnvironment('PRODUCTION_PROXY')
})

test('a right PIN, and a limit that is gone, may be answered with nothing', async () => {
  fetched.mockImplementation(async () => new Response(''))
  await expect(Api.confirmWalletPin('2468', 'withdraw')).resolves.toBeUndefined()
  await expect(Api.WalletApi.removeAccountLimit('7')).resolves.toBeUndefined()
})

test.each<[string, () => Promise<unknown>, string]>([
  // A body that is none, and one that is empty.
  ['agreeToTerms', Api.agreeToTerms, 'POST /payments/v1/settings/terms/agree'],
  ['resolveBankLink', Api.resolveBankLink, 'POST /players/v2/verification/bank-link {}'],
  // Absent keys are left out, null is sent.
  [
    'cancelTransaction',
    () => Api.cancelTransaction('5'),
    'POST /payments/v1/transactions/transaction/cancel {"transaction_id":"5"}',
  ],
  [
    'generatePlayerByPhone',
    () => Api.generatePlayerByPhone('5551234567', undefined, 'Ada'),
    'POST /players/v1/players/player/phone/authenticate {"phone":"5551234567","silent":true,"first_name":"Ada"}',
  ],
  [
    'reportPresence',
    () => NotificationsV2Api.reportPresence('a:1', null),
    'POST /players/v2/notifications/devices/a%3A1/presence {"subject":null}',
  ],
  [
    'resetPasswordWithCode',
    () => Api.resetPasswordWithCode('123', 'new', 'again'),
    'POST /players/v1/players/player/reset/password {"password":"new","repassword":"again","verify_code":"123"}',
  ],
  // One path, told apart by the method.
  [
    'react',
    () => Api.react('comment', '7', 'like'),
    'PUT /social/v2/social/reactions/comment/7 {"reaction_type":"like"}',
  ],
  [
    'react with null',
    () => Api.react('comment', '7', null),
    'DELETE /social/v2/social/reactions/comment/7',
  ],
  // Queries: zero counts as an offset, not as a limit.
  [
    'getMyNotifications',
    () => Api.getMyNotifications(undefined, null),
    'GET /players/v1/players/notifications/me?offset=0',
  ],
  [
    'getPlayerFavorites',
    () => Api.getPlayerFavorites(''),
    'GET /players/v1/players/favorites/me?offset=0',
  ],
  [
    'getNotifications',
    () => NotificationsV2Api.getNotifications({ limit: 0, unreadOnly: true }),
    'GET /players/v2/notifications?unread=1',
  ],
  ['listFeed', () => Api.listFeed(), 'GET /social/v2/social/feed?scope=following'],
  [
    'getThread',
    () => Api.getThread('contest', 'team:7', { cursor: 'a b' }),
    'GET /social/v2/social/threads/contest/team%3A7?cursor=a%20b',
  ],
])('%s sends the right request', async (_name, call, expected) => {
  // What comes back here is no answer to most of them.
  await call().catch(() => undefined)
  const [[url, options] = []] = fetched.mock.calls
  const { pathname, search } = new URL(String(url))
  const sent = [options?.method, pathname + search, options?.body].filter(Boolean)
  expect(sent.join(' ')).toBe(expected)
})

test('calls without a result give none, whatever the service answers', async () => {
  expect(await Api.archiveNotifications(['1'])).toBeUndefined()
  expect(await NotificationsV2Api.recordNotificationClick('1')).toBeUndefined()
})

test('a changed base counts from the next call', async () => {
  const row = Api.APIOverrides.getEndpoints()
  const before = row.ANALYTICS_SVC_API
  row.ANALYTICS_SVC_API = 'https://links.example'
  answerWith(200, { generated_link: { visible_id: 'abc' } })
  const { url } = await Api.generateShortLink({ target: '/markets' })
  row.ANALYTICS_SVC_API = before
  expect(url).toBe('https://links.example/v1/links/redirect/abc')
  expect(fetched.mock.calls[0]?.[0]).toBe('https://links.example/v1/links/redirect/generate')
})

describe('without a connection', () => {
  beforeEach(() => {
    fetched.mockRejectedValue(new TypeError('Network request failed'))
  })

  test('a position is not allowed to trade', async () => {
    expect(await Api.resolveGeoLocation(40.7, -74)).toMatchObject({
      decision: 'unresolved',
      allowed: false,
    })
  })

  test('reports are given up silently, and a sign-in is not', async () => {
    await NotificationsV2Api.reportPresence('1', 'wallet')
    expect(await NotificationsV2Api.getVapidKey()).toBeNull()
    await expect(
      Api.authLogin({ attribute: 'email' }, { value: 'ada', password: 'secret' }),
    ).rejects.toThrow('Network Error')
  })
})

test.each([
  [Api.authCheck, { message: '' }, 'Unable to check that'],
  [Api.authForgot, { message: 'Try tomorrow' }, 'Try tomorrow'],
])('a refusal without a verdict is one: %p', async (call, body, message) => {
  answerWith(500, body)
  expect(await call({})).toEqual({ result: 'fail', message })
})

test('a password that the sign-in cannot carry is refused before it is sent', async () => {
  const credentials = { value: 'ada', password: 'pässword€' }
  await expect(Api.authLogin({ attribute: 'email' }, credentials)).rejects.toThrow(
    'That username or password has characters we can’t accept.',
  )
  expect(fetched).not.toHaveBeenCalled()
})
