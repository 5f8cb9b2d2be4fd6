/** Tests the requests for players, sign-in, payments, links and social, and how their responses are read. */
import * as Api from './'

// Jest hoists these mocks above the import, so the API loads with empty objects in place of the
// three platform modules.
jest.mock('@quorvex/platform/storage', () => ({}))
jest.mock('@quorvex/platform/secureStore', () => ({}))
jest.mock('@quorvex/platform/randomId', () => ({}))

const { NotificationsV2Api } = Api

const fetched = jest.spyOn(globalThis, 'fetch')

function respondWith(status: number, body?: unknown) {
  // Each call gets a new Response because a body can be read only once. Without a body argument,
  // JSON.stringify returns undefined and the response is empty.
  fetched.mockImplementation(async () => new Response(JSON.stringify(body), { status }))
}

beforeEach(() => {
  // mockClear forgets recorded calls but keeps the implementation, so respondWith must replace
  // whatever the previous test left behind.
  fetched.mockClear()
  respondWith(200, { count: 3 })
  Api.APIOverrides.setEnvironment('PRODUCTION_PROXY')
})

test('archiving notifications and recording a click resolve to undefined, whatever the service responds', async () => {
  expect(await Api.archiveNotifications(['1'])).toBeUndefined()
  expect(await NotificationsV2Api.recordNotificationClick('1')).toBeUndefined()
})

test('a changed service URL applies from the next request', async () => {
  const row = Api.APIOverrides.getEndpoints()
  const before = row.ANALYTICS_SVC_API
  row.ANALYTICS_SVC_API = 'https://links.example'
  respondWith(200, { generated_link: { visible_id: 'abc' } })
  const { url } = await Api.generateShortLink({ target: '/markets' })
  // The URL is restored before the expectations, so one that fails can't pass the changed address
  // on to later tests.
  row.ANALYTICS_SVC_API = before
  expect(url).toBe('https://links.example/v1/links/redirect/abc')
  expect(fetched.mock.calls[0]?.[0]).toBe('https://links.example/v1/links/redirect/generate')
})

test('an unknown referral code resolves to null, and a failed lookup rejects', async () => {
  respondWith(404, { message: 'We don’t know that code.' })
  expect(await Api.getReferralByCode('NOBODY')).toBeNull()
  respondWith(500)
  await expect(Api.getReferralByCode('ROSA')).rejects.toThrow()
})

describe('without a connection', () => {
  beforeEach(() => {
    // Runs after the outer beforeEach, so this rejection replaces the 200 response set there.
    fetched.mockRejectedValue(new TypeError('Network request failed'))
  })

  test('trading is not allowed at any position', async () => {
    expect(await Api.resolveGeoLocation(40.7, -74)).toMatchObject({
      decision: 'unresolved',
      allowed: false,
    })
  })

  test('reporting presence and reading the push key fail silently, but a sign-in rejects', async () => {
    // Needs no expect: a rejection here would fail the test by itself.
    await NotificationsV2Api.reportPresence('1', 'wallet')
    expect(await NotificationsV2Api.getVapidKey()).toBeNull()
    await expect(
      Api.authLogin({ attribute: 'email' }, { value: 'ada', password: 'secret' }),
    ).rejects.toThrow('Network Error')
  })
})

// The first row shows that an empty message counts as none and gives way to the default text. The
// second shows that a message with text is kept.
test.each([
  [Api.authCheck, { message: '' }, 'Unable to check that'],
  [Api.authForgot, { message: 'Try tomorrow' }, 'Try tomorrow'],
])('a refusal without a sign-in result still has a message: %p', async (call, body, message) => {
  respondWith(400, body)
  expect(await call({})).toEqual({ result: 'fail', message })
})

test('a password with characters outside Latin-1 is refused without a request', async () => {
  // Only the euro sign (U+20AC) lies outside Latin-1, which ends at U+00FF; the ä (U+00E4) is
  // within it.
  const credentials = { value: 'ada', password: 'pässword€' }
  await expect(Api.authLogin({ attribute: 'email' }, credentials)).rejects.toThrow(
    'That username or password has characters we can’t accept.',
  )
  expect(fetched).not.toHaveBeenCalled()
})
