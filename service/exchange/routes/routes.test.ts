/*
 * Tests the exchange's endpoints through a running test service: permission checks, pushes,
 * cancelling, shared orders and order book keys. openTradedGame prepares the same market for each
 * test, and the expected amounts follow from its prices. Orders that should face the permission
 * checks go through service.call, while setup orders use placeOrder, which skips them.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { type Push, purseOf } from '@quorvex/service/world'
import { openGame } from '../core/markets/games'
import { placeOrder } from './placement'

const NEW_YORK = { latitude: 40.71, longitude: -74 }
const SEATTLE = { latitude: 47.6, longitude: -122.33 }
const PLACE = '/markets/v2/orders/order/place'

/**
 * Replaced before each test, so balances, orders and pushes don't carry over.
 */
let service: TestService

beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/** Opens a game with $30 offered on the away team at 40¢, and creates a player with $100. */
function openTradedGame(details: object = { vouched_status: 'verified', dob: '1990-01-01' }) {
  const { world, join } = service
  const { contest_id, outcomes } = openGame(world, {})
  const [away = '', home = ''] = outcomes.map(outcome => outcome.order_context_hash)
  const [{ player, token }, seller] = [join(details), join()]
  for (const { player_id } of [player, seller.player]) {
    // The ledger counts in cents, so 100_00 is $100. The cash helper below divides by 100 to get
    // dollars.
    world.ledger.move('outside', purseOf(player_id, 'cash'), 100_00, 'Deposit')
  }
  // Buying the home team at 60¢ is what offers the away team at 40¢. $45 / 0.60 is 75 contracts,
  // and the other side of those costs 75 × 0.40 = $30.
  placeOrder(world, seller.player.player_id, { order_context_hash: home, price: 0.6, amount: 45 })
  // A function, not a value, so that each call reads the balance at that moment.
  const cash = () => world.ledger.balance(purseOf(player.player_id, 'cash')) / 100
  // $20 at 40¢ is 50 contracts, less than the 75 on offer, so this order fills completely unless a
  // test changes it.
  const order = { order_context_hash: away, price: 0.4, amount: 20, market_type: 'FOR_MONEY' }
  return { contest_id, away, home, player, seller: seller.player, token, cash, order }
}

// Each row holds a title, changes to the player's details, changes to the order, and part of the
// expected refusal. An undefined reason means that the order must be placed.
test.each([
  ['an adult in New York can trade for real money', {}, { location: NEW_YORK }, undefined],
  ['a real-money order without a location is refused', {}, {}, 'where you are'],
  [
    'a real-money order from a state that forbids it is refused',
    {},
    { location: SEATTLE },
    'Washington',
  ],
  [
    'a real-money order needs a verified identity',
    { vouched_status: 'unverified' },
    { location: NEW_YORK },
    'Verify',
  ],
  [
    'a practice order needs neither a location nor a verified identity',
    { vouched_status: 'unverified' },
    { market_type: 'FREE' },
    undefined,
  ],
])('%s', async (_who, details, terms, reason) => {
  const table = openTradedGame({ vouched_status: 'verified', dob: '1990-01-01', ...details })
  const { token, order, cash } = table
  const answer = await service.call(PLACE, { token, body: { ...order, ...terms } })
  // Refused orders must also answer 200, because the refusal is reported in placement_status.
  expect(answer.status).toBe(200)
  expect(answer.body.placement_status).toBe(reason ? 'failed' : 'placed')
  // The balance must still be the full $100: a refused order costs nothing.
  if (reason) expect([answer.body.error, cash()]).toEqual([expect.stringContaining(reason), 100])
})

test('sales, parlays and challenges check the player’s location and identity, as orders do', async () => {
  const { call, world } = service
  const { token, order, away, cash } = openTradedGame()
  // Gives the player contracts to sell and leaves $80, which the last assertion relies on.
  await call(PLACE, { token, body: { ...order, location: NEW_YORK } })
  const sale = { ...order, location: SEATTLE }
  const sold = await call('/markets/v2/orders/order/sell', { token, body: sale })
  expect(sold.body.error).toContain('Washington')

  const [other] = openGame(world, {}).outcomes
  const legs = [away, other?.order_context_hash].map(key => ({
    order_context_hash: key,
    odds: 100,
  }))
  const parlay = { legs, offer_amt: 5, offer_side: 'taker', location: SEATTLE }
  const offered = await call('/markets/v2/parlays/parlay/create', { token, body: parlay })
  // A refused parlay is an error response, so its text is in message. The refused sale above has
  // it in error, because placeSale turns refusals into a normal response.
  expect(offered.body.message).toContain('Washington')

  const newcomer = openTradedGame({ vouched_status: 'unverified', dob: '1990-01-01' })
  // The seller challenges the unverified newcomer, so h2h_id is the newcomer's id. The order is
  // sent with the seller's player_id.
  const challenge = { ...newcomer.order, h2h_id: newcomer.player.player_id }
  const { player_id } = newcomer.seller
  const sent = await call('/control/orders', { body: { ...challenge, player_id } })
  const [order_id] = sent.body.order_context.order_ids
  const accept = { token: newcomer.token, body: { order_id } }
  const accepted = await call('/markets/v2/orders/h2h/accept', accept)
  expect(accepted.body.message).toContain('Verify')
  // The first player paid only for the $20 order, so the refused sale and parlay changed nothing.
  // The newcomer still has the whole $100.
  expect([cash(), newcomer.cash()]).toEqual([80, 100])
})

test('a trade is pushed to its players first, then to watchers of order books, prices and the game', async () => {
  const { contest_id, away, home, player, seller, token, order } = openTradedGame()
  const pushes: Push[] = []
  // Empties the outbox of pushes from the setup before the recorder is attached, so that only the
  // trade's own pushes are collected.
  service.world.outbox.flush()
  service.world.outbox.deliver = push => pushes.push(push)
  await service.call(PLACE, { token, body: { ...order, location: NEW_YORK } })
  service.world.outbox.flush()

  // Pushes come in several shapes, so each is reduced to a short name. A frame that is a function
  // gets a name missing from the expected list, so it would fail the test.
  const names = pushes.map(push => {
    if ('balanceOf' in push) return 'balance'
    if ('prices' in push) return `prices of ${push.prices.length}`
    return typeof push.frame === 'function' ? 'each their own' : push.frame.type
  })
  // A Set keeps the first appearance of each name. This checks the order in which the kinds first
  // appear, not how many pushes of each kind there are.
  expect([...new Set(names)]).toEqual([
    'V2_PORTFOLIO_UPDATE',
    'V2_NOTIFICATION',
    'balance',
    'V2_ORDERBOOK_STALE',
    'prices of 2',
    'V2_CONTEST_UPDATE',
  ])
  expect(pushes).toContainEqual(expect.objectContaining({ player: player.player_id }))
  expect(pushes).toContainEqual(expect.objectContaining({ player: seller.player_id }))
  // One trade changes the books of both outcomes, so watchers of either must be told.
  for (const key of [away, home]) {
    expect(pushes).toContainEqual(expect.objectContaining({ room: `orderbook:${key}` }))
  }
  expect(pushes.at(-1)).toMatchObject({
    room: `contest:${contest_id}`,
    frame: {
      type: 'V2_CONTEST_UPDATE',
      contest_type: 'team',
      contest: { contest_id, league_id: '11' },
    },
  })
})

test('a player can follow and cancel an order, and nobody else can see its activity', async () => {
  const { call, join } = service
  const { token, order, cash, away } = openTradedGame()
  // $50 meets only $30 on offer. The $30 buys 30 / 0.40 = 75 contracts, and the other $20 stays
  // open.
  const placed = await call(PLACE, { token, body: { ...order, amount: 50, location: NEW_YORK } })
  const [order_id] = placed.body.order_context.order_ids
  const activity = `/markets/v2/orders/order/${order_id}/activity`
  expect((await call(activity, { token })).body).toMatchObject({
    order: { status: 'working', initial_amt: 50, called_amt: 30, open_amt: 20 },
    entry: { contracts: 75 },
    activity: [{ kind: 'placed' }, { kind: 'filled', amount: 30, price: 0.4, contracts: 75 }],
  })
  expect((await call(activity, { token: join().token })).body.message).toMatch(/not found/)

  // "5" isn't an order that the player can cancel. It must be skipped without stopping the other
  // cancellation.
  const cancelled = await call('/markets/v2/orders/bulk/cancel', {
    token,
    body: { order_ids: [order_id, '5'] },
  })
  expect(cancelled.body).toMatchObject({
    cancelled: [order_id],
    skipped: ['5'],
    portfolio_entries: { [away]: { contracts: 75, resting_buy_orders: [] } },
  })
  // Only the filled $30 remains spent: 100 − 30 = 70.
  expect(cash()).toBe(70)
  expect((await call(activity, { token })).body.order).toMatchObject({
    status: 'cancelled',
    open_amt: 20,
  })
})

test('after its game, a shared order can be read only if it was filled', async () => {
  const { call, world } = service
  const { contest_id, away, player, order } = openTradedGame()
  const place = (terms: object) => {
    const placed = placeOrder(world, player.player_id, { ...order, ...terms })
    // placeOrder returns either a placed or a failed result. The "in" test narrows it to the one
    // that has order ids.
    return 'order_context' in placed ? placed.order_context?.order_ids[0] : undefined
  }
  // The first order fills for $30 of its $50. The second bids 10¢ while the offer is at 40¢, so it
  // stays unfilled.
  const [taken, waiting] = [place({ amount: 50 }), place({ price: 0.1, amount: 1 })]
  const seen = async (id?: string) =>
    (await call(`/markets/v1/orders/order/${id}`, { method: 'GET' })).body.order
  // Before the game ends, the whole order counts: 50 / 0.40 = 125.
  expect(await seen(taken)).toMatchObject({ potential_winnings: 125 })
  expect(await seen(waiting)).toMatchObject({ order_context_hash: away })

  const result = { status: 'final', away_score: 2, home_score: 0, settle: true }
  await call(`/control/games/${contest_id}`, { body: result })
  const trade = await seen(taken)
  // Afterwards only the filled part counts: 30 / 0.40 = 75. The outcome's key is no longer
  // included, and the unfilled order isn't returned at all.
  expect(trade).toMatchObject({ potential_winnings: 75 })
  expect(trade).not.toHaveProperty('order_context_hash')
  expect(await seen(waiting)).toBeUndefined()
})

test('the order book of the opposite outcome is found by the key that the app builds for it', async () => {
  const { away, home } = openTradedGame()
  // The sixth part of a key, between colons, names the team. The empty slots skip the five parts
  // before it.
  const [, , , , , awayTeam = ''] = away.split(':')
  const [, , , , , homeTeam = ''] = home.split(':')
  // Builds a key from the home outcome's key with only the team exchanged. The colons in the
  // pattern make sure that a whole part is replaced, not a piece of a longer one.
  const guessed = home.replace(`:${homeTeam}:`, `:${awayTeam}:`)
  const read = async (key: string) =>
    (await service.call(`/markets/v2/markets/orderbook?order_context_hash=${key}`)).body
  expect(await read(guessed)).toEqual(await read(home))
  // Only the seller's order is in the book, so home has a bid of $45 at 60¢ and nothing on offer.
  expect(await read(home)).toEqual({ levels: [], bids: [{ price: 0.6, size: 45 }] })
})
