/** Tests the requests for markets, contests, sports data and administration, and how responses are read. */
import * as api from './'

// Jest moves these calls above the imports, so the API is loaded with empty objects in place of
// the platform modules and never touches real storage.
jest.mock('@quorvex/platform/storage', () => ({}))
jest.mock('@quorvex/platform/secureStore', () => ({}))
jest.mock('@quorvex/platform/randomId', () => ({}))

const { AdminApi, APIOverrides, BetRouterApi, FlashApi } = api

type SentRequest = { call: string; body?: unknown }
/**
 * "offline" makes `fetch` reject, as it does when there is no connection. An object always
 * produces a response, even with an error status.
 */
type MockResponse = { status?: number; body?: unknown; delayMs?: number } | 'offline'

const ORIGIN = 'http://localhost:4000'

/**
 * Both variables are reset before each test. `sent` collects the requests in the order they are
 * made, and a test assigns `respond` to choose the answers.
 */
let sent: SentRequest[]
let respond: (call: string) => MockResponse

beforeEach(() => {
  sent = []
  respond = () => ({ body: {} })
  // In this environment the services are addressed under `ORIGIN`, which is what lets the mock cut
  // the URL down to a path.
  APIOverrides.setEnvironment('PRODUCTION_PROXY')
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, { method, body } = {}) => {
    // Gives "GET /events/v1/events/active", for example. A URL with another origin stays whole.
    const call = `${method} ${String(url).replace(ORIGIN, '')}`
    // Recorded before the response is chosen, so failed requests are listed too. Parsing the body
    // lets tests compare objects instead of JSON text.
    sent.push(body ? { call, body: JSON.parse(String(body)) } : { call })
    const response = respond(call)
    if (response === 'offline') throw new TypeError('Network request failed')
    await new Promise(resolve => setTimeout(resolve, response.delayMs ?? 0))
    // Without a status, `Response` defaults to 200. Without a body, `JSON.stringify` returns
    // undefined and the response is empty.
    return new Response(JSON.stringify(response.body), { status: response.status })
  })
})

// Each row holds a name, a call and the one request expected from it. The calls are wrapped in
// functions because the table is built before `beforeEach` has installed the mock.
test.each<[string, () => Promise<unknown>, SentRequest]>([
  [
    'a slash in an order id is escaped',
    () => api.getOrderActivity('7/8'),
    { call: 'GET /markets/v2/orders/order/7%2F8/activity' },
  ],
  [
    'cancelling orders sends the list of ids even if it is empty',
    () => api.bulkCancelOrdersV2([]),
    { call: 'POST /markets/v2/orders/bulk/cancel', body: { order_ids: [] } },
  ],
  [
    'board options that are false or empty are left out of the query',
    () => api.getMarketBoard({ league_id: '3' }, { no_cache: false, limit: 100, cursor: '' }),
    { call: 'GET /markets/v2/markets/available?league_id=3&limit=100' },
  ],
  [
    'a board request can bypass the cache',
    () => api.getMarketBoard({ contest_id: 9, contest_type: 'match' }, { no_cache: true }),
    {
      call: 'GET /markets/v2/markets/available?contest_id=9&contest_type=match&no_cache=true',
    },
  ],
  [
    'an empty list of market ids is left out of the query',
    () => api.getTradedLines('team', '9', []),
    { call: 'GET /markets/v2/trades/lines?event_type=team&event_id=9' },
  ],
  [
    'empty filters are left out of the query',
    () => api.getActiveEvents('', '', false),
    { call: 'GET /events/v1/events/active' },
  ],
  [
    'an offset of 0 is sent in the query',
    () => api.getTournamentsByLeagueId('3', undefined, 0),
    { call: 'GET /events/v1/tournaments/league/3?offset=0' },
  ],
  [
    'discovering contests sends the types as one list, and “public” as the default scope',
    () => api.discoverEngagements(undefined, { types: ['squares', 'poll'], include_live: false }),
    { call: 'GET /competitions/v2/engagements/discover?scope=public&types=squares%2Cpoll' },
  ],
  [
    'an invite code is trimmed and escaped',
    () => api.checkEngagementCodeAvailable(' A/1 '),
    { call: 'GET /competitions/v2/engagements/code/A%2F1/available' },
  ],
  [
    'joining a contest without options sends an empty object for them',
    () => api.joinEngagement('squares:7'),
    {
      call: 'POST /competitions/v2/engagements/join',
      body: { engagement_key: 'squares:7', options: {} },
    },
  ],
  [
    'a bracket can be entered without a name',
    () => api.enterBracketCompetition('7'),
    { call: 'POST /competitions/v2/brackets/enter', body: { competition_id: '7' } },
  ],
  [
    'reading picks without a player requests those of all entrants',
    () => api.getFieldPicks('competition:7'),
    { call: 'GET /competitions/v2/engagements/competition/picks/competition%3A7/field' },
  ],
  [
    'reading picks with a player requests those of one entrant',
    () => api.getFieldPicks('competition:7', 12),
    { call: 'GET /competitions/v2/engagements/competition/picks/competition%3A7/field/12' },
  ],
  [
    'clearing a privacy rule sends the contest in the body of a DELETE request',
    () => api.clearEngagementPrivacy({ engagement_type: 'poll', engagement_key: 'poll:7' }),
    {
      call: 'DELETE /competitions/v2/engagements/privacy',
      body: { engagement_type: 'poll', engagement_key: 'poll:7' },
    },
  ],
  [
    'locking a flash market sends its id',
    () => FlashApi.lockFlashMarket(7),
    { call: 'POST /markets/v2/flash/market/lock', body: { flash_market_id: 7 } },
  ],
  [
    'creating a bracket without data sends no body',
    () => api.createPlayerBracket(),
    { call: 'POST /competitions/v1/brackets/bracket/create' },
  ],
  [
    'cancelling an order as an administrator sends an empty object',
    () => AdminApi.markets.orderActions.cancel(5),
    { call: 'POST /markets/v2/admin/orders/5/cancel', body: {} },
  ],
  [
    'an admin list request leaves out empty options',
    () => AdminApi.auth.playerBalances.getAll({ page: 0, limit: 25, search: '', filters: {} }),
    { call: 'GET /players/v2/admin/player-balances?limit=25&filters=%7B%7D' },
  ],
])('%s', async (_promise, run, request) => {
  // Only the request matters here. The mocked response {} makes some of these calls fail.
  await run().catch(() => undefined)
  // Comparing the whole list also proves that the call sent no second request.
  expect(sent).toEqual([request])
})

test('bulk reads without ids resolve to an empty list and send no request', async () => {
  const noEvents = { attribute: 'event_id', values: [] }
  // The message comes from the client itself, since the mock would have answered with an empty
  // object.
  expect(await api.getBulkEvents(noEvents)).toEqual({ message: 'No values', events: [] })
  expect(await api.getLatestTrades([], 'team')).toEqual({ message: 'No contest ids', trades: [] })
  expect(sent).toEqual([])
})

test('the fixed rules of a prediction campaign override the caller’s fields', async () => {
  // `campaign_type` and `admins` are given values that differ from the fixed ones, so the test
  // fails if the caller's fields are applied last. The title shows that other fields pass through.
  await api.createCampaign({ title: 'Sunday', campaign_type: 'feedback', admins: ['7'] })
  expect(sent[0]?.body).toEqual({
    poll_campaign: {
      title: 'Sunday',
      total_responses: 0,
      market_type: 'FOR_MONEY',
      notify_poll_results: true,
      campaign_type: 'predict',
      admins: [],
      break_ties: false,
    },
  })
})

test('errors of contests and admin resources keep their status, and errors of markets only their message', async () => {
  const body = { message: 'The game has started' }
  respond = () => ({ status: 409, body })
  // The status is expected in two places: on the error itself and on its `response`, next to the
  // parsed body.
  const answered = { status: 409, response: { status: 409, data: body } }

  // Catching the error turns the rejection into a value to inspect. If the call resolved instead,
  // the result would lack these fields and the next check would fail.
  const joining = await api.joinEngagement('squares:7').catch(error => error)
  expect(joining).toMatchObject({ ...body, ...answered })

  const stake = { flash_market_id: 1, flash_market_outcome_id: 2, stake: 5 }
  for (const call of [FlashApi.stakeFlashMarket(stake), api.cancelOrderV2({ order_id: 1 })]) {
    const failure = await call.catch(error => error)
    expect(failure).toMatchObject(body)
    // `toMatchObject` ignores additional properties, so the absence of a status needs its own
    // check.
    expect(failure).not.toHaveProperty('status')
  }

  const reading = await AdminApi.sports.teams.getById(1).catch(error => error)
  // Admin resources keep the HTTP client's generic message. The service's own text, "The game has
  // started", is found only in `response.data`.
  expect(reading).toMatchObject({ message: 'Request failed with status code 409', ...answered })
})

test('analytics resolve to an empty result without a connection', async () => {
  respond = () => 'offline'
  const unavailable = { message: 'Analytics unavailable', analytics: [] }
  // The call resolves even though `fetch` rejected, so screens that show analytics need no error
  // handling for a lost connection.
  expect(await api.getMyDetailAnalytics()).toEqual(unavailable)
})

// Each row holds a name, a call, the response body and the expected result. The last three guard
// against converting too much: as a number, the version "2.10" would become 2.1, and the position
// "QB" would be lost.
test.each<[string, () => Promise<unknown>, object, object]>([
  [
    'amounts in a portfolio become numbers, or undefined if they are not numeric',
    () => api.getPortfolioV2(),
    { portfolio: { 'team:1': { position: '25.00', invested: 'QB' } } },
    { portfolio: { 'team:1': { position: 25 } } },
  ],
  [
    'an app version stays a string',
    () => api.getAppVersion('android'),
    { version: '2.10' },
    { version: '2.10' },
  ],
  [
    'an athlete’s position stays a string',
    () => api.getTeamById(7),
    { team: { roster: [{ position: 'QB' }] } },
    { team: { roster: [{ position: 'QB' }] } },
  ],
  [
    'places and scores in golf stay strings',
    () => api.getGolfDetails(7),
    { leaders: [{ position: 'T3', score: 'E', total: '+2' }] },
    { leaders: [{ position: 'T3', score: 'E', total: '+2' }] },
  ],
])('%s', async (_name, call, body, expected) => {
  respond = () => ({ body })
  // `toEqual` treats an undefined property like a missing one. That is why the portfolio row can
  // leave out `invested`, whose "QB" is not numeric.
  expect(await call()).toEqual(expected)
})

test('an export resolves to the unparsed response text, or rejects with the service’s message', async () => {
  // Were the response parsed, the result would be an array instead of the string "[1,2]".
  respond = () => ({ body: [1, 2] })
  expect(await api.exportCompetitionLeaders(7)).toBe('[1,2]')
  respond = () => ({ status: 400, body: { message: 'Nothing to export yet' } })
  await expect(api.exportCompetitionLeaders(7)).rejects.toThrow('Nothing to export yet')
})

test('a request to the liquidity partner carries no session headers, and resolves to no offers if it fails', async () => {
  APIOverrides.setAPIKey()
  // The tokens are set first so that the empty headers below mean something: without them, there
  // would be nothing to leave out.
  APIOverrides.setBearerToken('secret')
  APIOverrides.setDistinctToken('install')
  APIOverrides.setSessionToken('session')

  respond = () => ({ body: { result: { events: [{ id: 1 }] } } })
  const offers = await BetRouterApi.getBestAvailable('https://partner.example')
  // The offers are taken out of the `result` wrapper in the response.
  expect(offers).toEqual({ events: [{ id: 1 }] })
  // The nested `headers` object has to match as a whole, so a single session header would fail the
  // test.
  expect(fetch).toHaveBeenCalledWith(
    expect.stringMatching(/^https:\/\/partner\.example\/liquidity\/fill\/.+\?filler_partner_ids=/),
    expect.objectContaining({ headers: {} }),
  )

  respond = () => 'offline'
  const none = await BetRouterApi.getBestAvailable('https://partner.example')
  // A failed request gives three empty lists, so callers can loop over them without a check.
  expect(none).toEqual({ events: [], tournaments: [], matches: [] })
})

test('reading all admin registries skips failed services and keeps the order of the others', async () => {
  respond = call => {
    // The call looks like "GET /players/…", so the part after the first slash is the service's
    // name.
    const service = call.split('/')[1]
    // The two failures differ on purpose: one service can't be reached, and the other answers with
    // an error status.
    if (service === 'markets') return 'offline'
    if (service === 'payments') return { status: 500 }
    // "players" answers 20 ms after the others but is still expected first, so the order can't
    // depend on which response arrives first.
    return { body: service, delayMs: service === 'players' ? 20 : 0 }
  }
  expect(await api.fetchAllRegistries()).toEqual(['players', 'events', 'competitions', 'social'])
})
