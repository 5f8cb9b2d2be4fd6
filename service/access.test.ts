/*
 * Checks who may read or change what, by calling the service's endpoints from a list instead of by
 * hand-written requests. `validInput` derives input from an endpoint's schema, `callEndpoint`
 * sends it with or without a token, and a map of ids steers both towards the data of one player or
 * contest. The tests first create data, then go through the list as a visitor, a stranger or a
 * related player, and search the raw response text for signs of that data. They share one running
 * service, so players and contests of earlier tests still exist in later ones.
 */
import {
  type Endpoint,
  openService,
  openWithoutControls,
  type SchemaNode,
  type TestService,
} from './testing'
import { purseOf } from './world'

/** These paths play other hosts, which have no player sessions. */
const OTHER_HOSTS = /^\/(images|providers|site)\//

/** Endpoints that work without signing in. All others need a session. */
const PUBLIC_ENDPOINTS = [
  // Signing in, and what the app calls before that.
  /^\w+ \/players\/v1\/authenticate\//,
  /^POST \/players\/v1\/players\/player\/(phone\/verify|forgot\/password|reset\/password)$/,
  /^POST \/players\/v1\/players\/(player\/attribute\/valid|tokens\/short\/process)$/,
  /^\w+ \/players\/v1\/(players\/initial|companies\/(search|bulk|company)|embeds|geo|alerts)\b/,
  /^GET \/players\/v1\/promos\/(all|referral\/code\/:code)$/,
  /^POST \/players\/v2\/feedback$/,
  /^GET \/players\/v2\/notifications\/vapid$/,
  // Games, their markets and prices.
  /^\w+ \/markets\/v[12]\/(markets|trades)\/(?!market\/resolve)/,
  /^GET \/markets\/v1\/orders\/(book|available|order\/:id)$/,
  /^\w+ \/markets\/v[12]\/parlays\/parlay\/(:id|validate)/,
  /^\w+ \/events\/v1\/(?!events\/event\/activate|matches\/tournament\/load|prices\/event\/load)/,
  // These refuse every request, but not because of a missing session.
  /^POST \/markets\/v1\/orders\/order\/(modify|tip)$/,
  // Contests, and players' public profiles and posts.
  /^GET \/competitions\/v2\/engagements\/(discover|for-contest|entry|leaderboard|code)\b/,
  /^GET \/competitions\/v[12]\/(brackets\/(:competition_id\/standings|structure)|calcutta\/templates)/,
  /^GET \/social\/v2\/social\/(graph|profiles|threads|groups\/code|groups\/:group_id$)/,
  /^POST \/social\/v2\/social\/threads\/counts$/,
]

/** Occurs in all private data of the player that `newOwner` creates. */
const SECRET = /Hidden|5557770001|1983-02-19/

/** Every player may follow and block others. */
const ALLOWED_ACTIONS = /^PUT \/social\/v2\/social\/(graph\/follow|blocks)\//

/**
 * These responses can't be compared: one holds a new token each time, the other is
 * shared by all players of an install.
 */
const NOT_COMPARABLE = /\/players\/(tokens\/short|initial)$/

// The tests send their requests one after another, some of them once for each known id, which can
// exceed Jest's default of five seconds.
jest.setTimeout(60_000)

let service: TestService
let endpoints: Endpoint[]
beforeAll(async () => {
  // This app only supplies the list of endpoints and is closed at once. The requests go to the
  // second service, which also has the `/control` endpoints that set up the data.
  const appWithoutControls = await openWithoutControls()
  await appWithoutControls.app.close()
  endpoints = appWithoutControls.endpoints.filter(({ url }) => !OTHER_HOSTS.test(url))
  service = await openService()
})
afterAll(() => service.close())

/** Ids by the name of the field that holds them, such as "order_id". */
type Ids = Map<string, string>
/**
 * The parts of a JSON schema that `validInput` looks at, beyond those in `SchemaNode`.
 */
type InputSchema = SchemaNode & {
  enum?: unknown[]
  anyOf?: { type?: string }[]
  required?: string[]
  patternProperties?: object
}

/** Builds valid input for a schema. Fields whose name is in `ids` get that id. */
function validInput(schema: InputSchema, ids: Ids, name = ''): unknown {
  // The order of these checks matters: an object or list is built from its parts before the name
  // is looked up, so an id can only replace a single value.
  const { properties, items, patternProperties, anyOf = [] } = schema
  if (properties) {
    const fields = Object.entries(properties)
    return Object.fromEntries(fields.map(([key, field]) => [key, validInput(field, ids, key)]))
  }
  // One element is enough. It is looked up by the singular name: for `order_ids`, the element gets
  // the id stored as `order_id`.
  if (items) return [validInput(items, ids, name.replace(/s$/, ''))]
  if (patternProperties) return {}
  if (anyOf.some(({ type }) => type === 'boolean')) return true
  // '1' is valid as text, as an id, as a number and as an amount of money.
  return ids.get(name) ?? schema.enum?.[0] ?? '1'
}

/**
 * Without a token, the request has no `authorization` header and so comes from a visitor. Ids that
 * are missing from `ids` become '1' in the path.
 */
async function callEndpoint({ method, url, body, query }: Endpoint, ids: Ids, token?: string) {
  // The empty `properties` are for endpoints without a query schema: `validInput` then returns an
  // empty object, where it would otherwise return the text '1'. The payload below relies on the
  // same default.
  const asked = validInput({ properties: {}, ...query }, ids) as Record<string, string>
  const { required = [] } = query as InputSchema
  // `inject` passes the request to the app without opening a network connection. The cast of the
  // method only satisfies the types.
  const answer = await service.app.inject({
    method: method as 'POST',
    url: url.replace(/:(\w+)/g, (_, name) => encodeURIComponent(ids.get(name) ?? '1')),
    // Optional parameters only filter the response, so send them only when `ids` has a value for them.
    query: Object.fromEntries(
      Object.entries(asked).filter(([name]) => required.includes(name) || ids.has(name)),
    ),
    headers: {
      'x-api-key': 'test',
      distinctid: 'test-install',
      sessionid: 'test-session',
      ...(token && { authorization: `Bearer ${token}` }),
    },
    payload:
      method === 'GET' ? undefined : (validInput({ properties: {}, ...body }, ids) as object),
  })
  return { status: answer.statusCode, text: answer.body }
}

test('a request without a session gets 401, except from endpoints for visitors', async () => {
  const ids: Ids = new Map([['anchor_type', 'engagement']])
  const wrong = []
  // Failures are collected, so that one run names all endpoints that break the rule, not just the
  // first.
  for (const call of endpoints) {
    const name = `${call.method} ${call.url}`
    const isRefused = (await callEndpoint(call, ids)).status === 401
    // Equal values are the wrong ones. A public endpoint that answers 401 gives true and true, and
    // a private one that answers 200, 400 or 404 gives false and false. A private endpoint must
    // therefore check the session before it can complain about anything else.
    if (isRefused === PUBLIC_ENDPOINTS.some(open => open.test(name))) wrong.push(name)
  }
  expect(wrong).toEqual([])
})

/** Creates a player with private data of every kind, which no other player may read or change. */
async function newOwner() {
  // Each text here matches `SECRET`, as do the names and words below. Private data added here
  // needs such a marker too, or the search for leaks can't recognise it.
  const profile = {
    username: '',
    first_name: 'Hidden',
    last_name: 'Hidden',
    phone: '5557770001',
    email: 'Hidden@quorvex.example',
    dob: '1983-02-19',
    cash: 500,
  }
  const made = await service.call('/control/players', { body: profile })
  const { player_id, access_token: token } = made.body
  const make = async (url: string, body: object) => (await service.call(url, { token, body })).body

  await make('/control/payments', { player_id, methods: ['card', 'bank'] })
  await make('/social/v2/social/groups', { name: 'Hidden circle' })
  // The contest has to come first: its entry page supplies the `order_context_hash` that both the
  // pick and the order need.
  const { engagement_key } = await make('/control/contests', {
    engagement_type: 'competition',
    title: 'Hidden derby',
    player_id,
    players: [player_id],
    invite_only: true,
  })
  const path = encodeURIComponent(engagement_key)
  const page = await service.call(`/competitions/v2/engagements/entry/${path}`, { token })
  const [{ order_context_hash }] = page.body.detail.contracts
  const pick = { engagement_key, order_context_hash }
  await make('/competitions/v2/engagements/competition/pick', pick)
  const words = { body: 'Hidden words' }
  await make(`/social/v2/social/threads/engagement/${path}/comments`, words)
  await make('/control/orders', { player_id, order_context_hash, price: 0.3, amount: 3 })
  const news = { title: 'Hidden news', category: 'social.follows' }
  await make('/control/notifications', { player_id, ...news })
  return { token, player_id, engagement_key }
}

test('no endpoint lets a player read or change another player’s private data', async () => {
  const owner = await newOwner()
  // The anchor fields point to the thread of the owner's contest, where `newOwner` has left a
  // comment.
  const ids: Ids = new Map([
    ['player_id', owner.player_id],
    ['engagement_key', owner.engagement_key],
    ['anchor_type', 'engagement'],
    ['anchor_key', owner.engagement_key],
  ])
  // Takes a snapshot of what the owner can read, by URL pattern. Responses other than 200 are left
  // out, because some endpoints can't answer for the ids known so far.
  const readAll = async () => {
    const answers = new Map<string, string>()
    for (const call of endpoints) {
      if (call.method !== 'GET' || NOT_COMPARABLE.test(call.url)) continue
      const { status, text } = await callEndpoint(call, ids, owner.token)
      if (status === 200) answers.set(call.url, text)
    }
    return answers
  }
  // The first round finds further ids in the owner's own responses. With these, the later rounds
  // reach endpoints that had only '1' to work with before.
  for (const text of (await readAll()).values()) collectIds(JSON.parse(text), ids)
  // Remove the invite code: everybody who has it may enter the contest or group.
  ids.delete('invite_code')
  // `collectIds` never stores a plain `id`, because it requires an underscore before the ending.
  // Queries and bodies with such a field get the notification's id.
  ids.set('id', ids.get('notification_id') ?? '')
  // Guards the test itself: without these ids, the stranger would ask for things that don't exist,
  // and the refusals would prove nothing.
  expect([...ids.keys()]).toEqual(
    expect.arrayContaining([
      'account_id',
      'comment_id',
      'competition_pick_id',
      'group_id',
      'notification_id',
      'order_id',
      'player_address_id',
    ]),
  )

  // Has to run after the ids are complete and before the stranger's first request, because the
  // last check compares against it.
  const before = await readAll()
  const stranger = (await service.call('/control/players', { body: { cash: 100 } })).body
  const leaks = []
  for (const call of endpoints) {
    const name = `${call.method} ${call.url}`
    if (ALLOWED_ACTIONS.test(name)) continue
    // A plain ":id" doesn't say what it identifies, so try every known id.
    for (const id of call.url.includes(':id') ? new Set(ids.values()) : [ids.get('id') ?? '']) {
      // The later entry wins, so the id being tried replaces the one stored under `id`.
      const about = new Map([...ids, ['id', id]])
      const { status, text } = await callEndpoint(call, about, stranger.access_token)
      // A refusal and a harmless success both pass here. Changes that the stranger makes without
      // seeing a secret show up in the second comparison below.
      if (status >= 500 || SECRET.test(text)) leaks.push(`${name}: ${status} ${text}`)
    }
  }
  expect(leaks).toEqual([])
  expect(await readAll()).toEqual(before)
})

/**
 * The words are in the order in which `findVisible` joins them, because the results are compared
 * as text.
 */
const ALL = 'record trades posts'

/** For each choice of "Who can see your trades", what other people may see of the player. */
const VISIBLE_BY_CHOICE = [
  ['public', { stranger: ALL, follower: ALL, visitor: 'record' }],
  ['followers', { stranger: '', follower: ALL, visitor: '' }],
  ['private', { stranger: '', follower: '', visitor: '' }],
] as const

test.each(VISIBLE_BY_CHOICE)(
  'every endpoint keeps to the privacy setting "%s"',
  async (choice, expectedParts) => {
    const settings = new Map(['8', '9'].map(setting => [setting, choice]))
    const join = (username = '') => {
      const details = { username, settings, vouched_status: 'verified', dob: '1990-01-01' } as const
      const { player, token } = service.join(details)
      // Goes straight to the ledger, so that the player can pay for the orders below.
      service.world.ledger.move('outside', purseOf(player.player_id, 'cash'), 100_00, 'Deposit')
      // Checks each step of the preparation. If one failed unnoticed, there would be less to see,
      // and the expected empty results would pass for the wrong reason.
      const send = async (method: 'PUT' | 'POST', path: string, body?: object) => {
        const answer = await service.call(path, { method, body, token })
        expect(answer.status).toBe(200)
        return answer.body
      }
      const social = (method: 'PUT' | 'POST', path: string, body?: object) =>
        send(method, `/social/v2/social/${path}`, body)
      return { player_id: player.player_id, token, send, social }
    }
    // Only the owner gets a chosen username, since `findVisible` searches for it. It contains the
    // choice because the rows of the table share one service.
    const [owner, rival] = [join(`owner-${choice}`), join()]
    const [stranger, follower, mate, blocked, blocker] = [join(), join(), join(), join(), join()]

    /**
     * Places the owner's order on a new game. The rival buys the other side or, with `h2h_id`,
     * accepts the order as a challenge.
     */
    const trade = async (h2h_id?: string) => {
      const { contest_id, outcomes } = await owner.send('POST', '/control/games', {})
      // The index serves as the side: the owner takes outcome 0 and the rival outcome 1, each at
      // 0.5. For a challenge the list holds only the owner.
      const [order_id] = await Promise.all(
        [owner, ...(h2h_id ? [] : [rival])].map(async ({ player_id, send }, side) => {
          const { order_context_hash } = outcomes[side]
          const order = { player_id, order_context_hash, price: 0.5, amount: 5, h2h_id }
          const placed = await send('POST', '/control/orders', order)
          return String(placed.order_context.order_ids[0])
        }),
      )
      if (h2h_id) await rival.send('POST', '/markets/v2/orders/h2h/accept', { order_id })
      return { order_id: order_id ?? '', contest_id, key: outcomes[0].order_context_hash }
    }
    // This game is settled to give the owner a record. It stays out of `trades`, whose orders are
    // looked for one by one.
    const settled = await trade()
    const result = { status: 'final', home_score: 3, settle: true }
    await owner.send('POST', `/control/games/${settled.contest_id}`, result)
    // The keys are the words that `findVisible` reports. No expected result contains "hidden" or
    // "challenge", so seeing either of these orders fails the test.
    const trades = {
      trades: await trade(),
      hidden: await trade(),
      challenge: await trade(rival.player_id),
    }
    const { order_id } = trades.hidden
    await owner.social('PUT', 'activity/hidden', { order_id, hidden: true })
    await owner.send('POST', '/markets/v2/parlays/parlay/create', {
      legs: [trades.trades, trades.hidden].map(({ key }) => ({
        order_context_hash: key,
        odds: 100,
      })),
      offer_amt: 5,
      offer_side: 'taker',
      location: { latitude: 40.71, longitude: -74 },
    })
    await owner.social('POST', 'posts', { body: `Words for ${choice}` })

    const { group } = await owner.social('POST', 'groups', { name: 'Friends' })
    await mate.social('POST', 'groups/join', { invite_code: group.invite_code })
    await owner.social('PUT', `privacy/groups/${group.group_id}`, { share_activity: true })
    // The blocked player and the blocker follow the owner before the blocks are set, which shows
    // that a block outweighs an existing follow.
    for (const { social } of [follower, blocked, blocker]) {
      await social('PUT', `graph/follow/${owner.player_id}`)
    }
    await owner.social('PUT', `blocks/${blocked.player_id}`)
    await blocker.social('PUT', `blocks/${owner.player_id}`)

    // Returns what the holder of the token can see of the owner, as words such as "record trades".
    // Without a token, it looks as a visitor.
    const findVisible = async (token?: string) => {
      const visibleParts = new Set<string>()
      for (const [name, { order_id, contest_id }] of Object.entries(trades)) {
        const ids: Ids = new Map([
          ['player_id', owner.player_id],
          ['order_id', order_id],
          ['id', order_id],
          ['anchor_key', `team:${contest_id}`],
          ['scope', 'discover'],
        ])
        for (const call of endpoints.filter(({ method }) => method === 'GET')) {
          const { text } = await callEndpoint(call, ids, token)
          if (text.includes('"settled_positions"')) visibleParts.add('record')
          if (text.includes(`Words for ${choice}`)) visibleParts.add('posts')
          // The checks below count only if the response names the owner, by id or username. An
          // order that appears without its owner reveals nothing about the player.
          if (!text.includes(`"${owner.player_id}"`) && !text.includes(`"owner-${choice}"`))
            continue
          if (/suggestions|parlays\/open/.test(call.url)) visibleParts.add('trades')
          // For the anchor endpoint, naming the owner is enough, since `anchor_key` already limits
          // the question to the game of this trade. Elsewhere the order's id must appear.
          if (/network\/anchor/.test(call.url) || text.includes(`"${order_id}"`))
            visibleParts.add(name)
        }
      }
      return ['record', 'trades', 'posts', 'hidden', 'challenge']
        .filter(each => visibleParts.has(each))
        .join(' ')
    }
    expect({
      stranger: await findVisible(stranger.token),
      follower: await findVisible(follower.token),
      visitor: await findVisible(),
    }).toEqual(expectedParts)
    // Holds for every choice, even "public", and in both directions of a block.
    expect([await findVisible(blocked.token), await findVisible(blocker.token)]).toEqual(['', ''])
    // Members of a group that the player shares activity with see the trades, whatever the choice.
    expect(await findVisible(mate.token)).toBe(expectedParts.stranger || 'trades')
  },
)

/** Adds the ids in a response to `ids`, keeping the first one of each name. */
function collectIds(answer: unknown, ids: Ids) {
  if (typeof answer !== 'object' || answer === null) return
  for (const [name, value] of Object.entries(answer)) {
    // Null also has the type "object" and ends in the check above. Elements of a list have their
    // index as name, so ids in a plain list of texts aren't collected, but those in a list of
    // objects are.
    if (typeof value === 'object') collectIds(value, ids)
    else if (/_(id|key|hash|code)$/.test(name) && value && !ids.has(name))
      ids.set(name, String(value))
  }
}

test.each(['competition', 'squares', 'bracket', 'calcutta', 'poll', 'flash'])(
  'no request to a %s contest crashes, and every refusal has a message',
  async engagement_type => {
    const { player_id, access_token } = (await service.call('/control/players', { body: {} })).body
    const opened = await service.call('/control/contests', {
      body: { engagement_type, player_id, players: [player_id] },
    })
    const { engagement_key, engagement_id } = opened.body
    const ids: Ids = new Map([['engagement_key', engagement_key]])
    // The contest's id goes under all three names, whatever its type. Endpoints for other types
    // thus get an id that exists but doesn't suit them, and must refuse it with a message.
    for (const name of ['competition_id', 'board_id', 'flash_market_id'])
      ids.set(name, engagement_id)
    const wrong = []
    for (const call of endpoints) {
      if (!/engagements|squares|brackets|flash/.test(call.url)) continue
      const { status, text } = await callEndpoint(call, ids, access_token)
      // A refusal whose text isn't JSON fails the test too, because `JSON.parse` throws.
      if (status >= 500 || (status >= 400 && !JSON.parse(text).message)) wrong.push(call.url)
    }
    expect(wrong).toEqual([])
  },
)
