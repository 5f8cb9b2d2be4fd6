/*
 * Calls the service's routes with senseless bodies and queries, and expects each call to be
 * answered properly without touching the player's money. `openBackEndsAlone` records the routes
 * while they are registered, and `callAll` goes through that record and returns a line for every
 * fault. An empty list therefore means success, and a failing test shows which routes misbehaved.
 */
import { createApp } from '@quorvex/service/app'
import { createPlayer, openSession } from '@quorvex/service/players'
import { openBackEnds } from '@quorvex/service/service'
import { createWorld, purseOf } from '@quorvex/service/world'

/** What the calls read, in any mixture: each gets the same senseless value under all of them. */
const KEYS = `
  account account_id account_limit account_limit_id account_snooze action amount anchor_key
  anchor_keys anchor_type answer attribute attribute_value attributes auth_execution_request
  auth_strategy_id body card_detail code_request_id collar_pct company_ids contest_id contest_type
  crypto_detail cursor description device_id dob email email_hashes engagement_key event_id
  event_ids evidence exclude_group_id expiration_datetime expire_time external_id file first_name
  from h2h_id hidden ids install_id intent interval invite_code item_ids item_order items kind
  last_name latitude league_id league_ids legs limit location longitude market_id market_ids
  market_resolve market_type message name new_pin odds offer_amt offer_side offset options order
  order_context_hash order_context_hashes order_id order_ids orders outcome parlay parlay_id
  password phone phone_hashes pin player_address player_address_id player_id player_ids
  player_referral player_setting price promo public_id q query quiet_end quiet_start re_password
  reaction_type reason referral_code refresh_token repassword report role scope search_value
  selected_option setting_id share_activity short_token side_id stake standings_enabled status
  target_id target_type timezone to token tournament_id transaction transaction_id updates username
  value values var_1 verification_id verification_session_id verify_code visibility
`.match(/\w+/g)

/**
 * One value for each JSON type, plus extremes of size and sign. The names become the test titles
 * through `%s`.
 */
const SENSELESS = {
  'no value': null,
  'an object': {},
  'a list': [null, {}, []],
  'a flag': true,
  'a negative number': -1,
  'a huge number': 1e300,
  'an empty text': '',
  'an odd text': '__proto__\u0000%\ud800',
  'a long text': 'x'.repeat(3_000),
}

async function openBackEndsAlone() {
  const world = createWorld()
  const app = await createApp(world)
  const offered: { method: string; url: string }[] = []
  // The hook only hears of routes that are registered after it, so it has to be added before
  // `openBackEnds` runs.
  app.addHook('onRoute', ({ method, url }) => {
    // A route may name one method or several, and `flat` handles both. HEAD is left out because
    // its answers have no body in which to look for a message.
    for (const one of [method].flat()) if (one !== 'HEAD') offered.push({ method: one, url })
  })
  await openBackEnds(app, world)
  return { world, app, offered }
}

type Offered = Awaited<ReturnType<typeof openBackEndsAlone>>

/** Calls everything that is offered, each time as another player with money to lose. */
async function callAll({ world, app, offered }: Offered, payload: string | object, query = '') {
  const answers = []
  for (const { method, url } of offered) {
    // A new player for each call keeps the effects of one route, such as a changed account, from
    // altering the next result.
    const player = createPlayer(world, {
      vouched_status: 'verified',
      role: 'admin',
      dob: '1990-01-01',
    })
    const cash = purseOf(player.player_id, 'cash')
    world.ledger.move('outside', cash, 500, 'Money to lose')
    // Path parameters get a senseless value too: "/orders/:order_id" would become
    // "/orders/senseless". A GET is sent without the payload, so only its path and query vary.
    const answer = await app.inject({
      method: method as 'POST',
      url: url.replace(/:\w+/g, 'senseless') + query,
      headers: {
        'x-api-key': 'test',
        distinctid: 'test',
        sessionid: 'test',
        'content-type': 'application/json',
        authorization: `Bearer ${openSession(world, player, 'test').access_token}`,
      },
      payload: method === 'GET' ? undefined : payload,
    })
    const refused = answer.statusCode >= 400
    // Three things count as faults: a server error, a refusal without a message, and a balance
    // that is no longer 500 cents. A senseless call may succeed as long as the cash stays the
    // same.
    const fault =
      answer.statusCode >= 500 ||
      (refused && !answer.json().message) ||
      world.ledger.balance(cash) !== 500
    if (fault) answers.push(`${method} ${url}: ${answer.statusCode} ${answer.body.slice(0, 200)}`)
  }
  return answers
}

test.each(Object.entries(SENSELESS))(
  '%s everywhere costs nobody anything',
  async (_name, value) => {
    const service = await openBackEndsAlone()
    // `match` gives null when nothing is found, hence the fallback to an empty list.
    const body = Object.fromEntries((KEYS ?? []).map(key => [key, value]))
    // The repeated `status` may arrive as a list where a route expects a single text.
    expect(await callAll(service, body, '?offset=x&limit=-1&status=a&status=b')).toEqual([])
    // `callAll` compares only the cash of each calling player, while the audit covers the rest of
    // the ledger.
    expect(service.world.ledger.audit().balanced).toBe(true)
    await service.app.close()
  },
)

// These bodies are sent as raw text under a JSON content type, so they also test the parsing that
// comes before a route's own checks.
test.each([
  ['half an object', '{"a":'],
  ['a list', '[]'],
  ['null', 'null'],
  ['nothing', ''],
  ['a million characters', 'x'.repeat(1_000_000)],
])('%s for a body is refused or ignored', async (_name, payload) => {
  const service = await openBackEndsAlone()
  expect(await callAll(service, payload)).toEqual([])
  await service.app.close()
})
