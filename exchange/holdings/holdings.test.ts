/*
 * Checks the arithmetic and grouping behind the portfolio with hand-made entries, without
 * rendering hooks or fetching anything. Small builders supply a complete entry and a resting
 * order, and a test overrides just the fields it is about. The grouping, search and focus tests
 * share one `groups` value, built once when the module loads, so changing an entry, a title or a
 * stake there can shift what all three expect.
 */
import type { MarketDefinition, PortfolioEntry } from '@quorvex/api'
import { tradedEntries } from './entries'
import { gameTitleFrom, type PortfolioEventInfo } from './gameInfo'
import { filterGroups, focusedGroup, groupEntries } from './groups'
import { cancellableOrderIds } from './openOrders'
import { totalsOf } from './totals'
import { currentValue, marketValue } from './value'

/**
 * Builds a held position with a cost of 10 dollars and 25 contracts. `fields` is spread last, so
 * even an explicit `undefined` replaces a default. There is no `event_type`, which makes `gameKey`
 * treat the entry as a game.
 */
function held(fields: Partial<PortfolioEntry> = {}): PortfolioEntry {
  return {
    order_context_hash: 'team:1:7:home:team:3:0',
    event_id: 1,
    market_id: 7,
    position: 25,
    contracts: 25,
    invested: 10,
    potential_winnings: 25,
    ...fields,
  }
}

/**
 * `open_amt` means dollars in a buy order but contracts in a sell order, so the price affects the
 * amount of a sale alone.
 */
const resting = (order_id: number, open_amt: number, price = 0.4) => ({ order_id, open_amt, price })

test('the open part of a sale counts in dollars, not in contracts', () => {
  const entry = held({
    resting_buy_orders: [resting(1, 15)],
    resting_sell_orders: [resting(2, 10, 0.6)],
  })
  // The buy order counts 15 dollars and the sale 10 × 0.6 = 6, which gives 21. The second entry is
  // too small to count as held, yet its cost and possible winnings are still summed.
  expect(totalsOf([entry, held({ position: 0.0001 })])).toEqual({
    positions: 1,
    position: 25,
    invested: 20,
    toWin: 50,
    openOrders: 2,
    working: 21,
  })
})

test('the traded outcomes are those with a position or an open order, without parlays', () => {
  const dust = held({ position: 0.00005 })
  const working = { ...dust, resting_buy_orders: [resting(1, 5)] }
  const parlay = held({ order_context_hash: 'parlay:9', parlay: { parlay_id: 9 } })
  // The parlay has a full position, so its outcome key alone excludes it. The dust entry returns
  // once it has an open order.
  expect(tradedEntries({ a: held(), b: dust, c: working, d: parlay })).toEqual([held(), working])
})

test('“Cancel all” leaves out head-to-head challenges and rounding errors', () => {
  const challenge = { order_id: 9, order_context_hash: '', status: 'pending' }
  const entries = [
    held({ resting_buy_orders: [resting(1, 0.005), resting(2, 0.006)] }),
    held({ resting_sell_orders: [resting(2, 5), resting(3, 5)] }),
    held({
      resting_buy_orders: [
        { ...resting(4, 5), h2h: true },
        { ...resting(5, 5), h2h_id: 8 },
      ],
    }),
    held({ resting_buy_orders: [resting(6, 5)], h2h_challenges: [challenge] }),
  ]
  // Order 1 is exactly at the half-cent limit and drops out, while 0.006 passes. Order 2 occurs in
  // two entries but is listed once. Order 9 never appears, because `openOrdersOf` reads just the
  // two resting lists.
  expect(cancellableOrderIds(entries)).toEqual(['2', '3', '6'])
})

const definitions = new Map<string, MarketDefinition>(
  [
    { market_id: 7, description: 'Winner' },
    { market_id: 8, description: 'Total points' },
  ].map(definition => [String(definition.market_id), definition]),
)

const game: PortfolioEventInfo = {
  id: 1,
  event: { event_id: 1, away: { name: 'Foxes' }, home: { market_name: 'Harbor' } },
  status: 'InProgress',
}
/**
 * The game and the tournament share the id 1, so the type in the key must keep them apart. Contest
 * 2 has no info, which tests the fallback title.
 */
const events = new Map([
  ['team:1', game],
  ['tournament:1', { id: 1, title: 'Harbor Open', status: 'final' }],
])

const groups = groupEntries(
  [
    held({ title: 'Foxes win', invested: 4 }),
    held({ order_context_hash: 'over', title: 'Over 45.5', market_id: 8, invested: 6 }),
    held({ order_context_hash: 'open', event_type: 'tournament', invested: 90 }),
    held({
      order_context_hash: 'bid',
      event_id: 2,
      invested: 0,
      resting_buy_orders: [resting(1, 5)],
    }),
    held({ order_context_hash: 'lost', event_id: undefined }),
  ],
  events,
  definitions,
)

test('the portfolio is grouped by contest: those with open orders come first, then those with the largest stakes', () => {
  // The bid has no stake but leads because of its open order; then 90 dollars come before 4 + 6 =
  // 10. The array's length is checked too, which proves that the entry without an `event_id` is
  // left out.
  expect(groups).toMatchObject([
    { key: 'team:2', title: 'Contest 2', live: false, working: 5 },
    { key: 'tournament:1', title: 'Harbor Open', live: false },
    {
      key: 'team:1',
      title: 'Foxes @ Harbor',
      live: true,
      invested: 10,
      markets: [{ label: 'Total points', invested: 6 }, { label: 'Winner' }],
    },
  ])
})

test('a contest that starts this week is shown with its weekday, one that starts in months with its date', () => {
  const startsIn = (days: number) => {
    const scheduled = new Date(Date.now() + days * 86_400_000).toISOString()
    return groupEntries([held()], new Map([['team:1', { id: 1, scheduled }]]), definitions)[0]
  }
  // The patterns check the shape alone, since the actual day and time depend on when the test
  // runs.
  expect(startsIn(2)?.subtitle).toMatch(/^\w{3} \d+:\d\d [AP]M$/)
  expect(startsIn(60)?.subtitle).toMatch(/^\w{3}, \w{3} \d+ · \d+:\d\d [AP]M$/)
})

test('a contest whose teams have no names is shown with its id', () => {
  expect(gameTitleFrom({ id: 3, event: { event_id: 3, away: { name: 'Foxes' } } }, 3)).toBe(
    'Contest 3',
  )
})

test.each([
  ['  FOXES @', ['Total points', 'Winner']],
  ['total', ['Total points']],
  ['foxes win', ['Winner']],
  ['nobody', undefined],
])('searching the portfolio for "%s" keeps these markets: %j', (search, labels) => {
  // A match in the contest's title keeps both markets, and a match in an entry's title keeps just
  // that entry's market. Without a match the group itself is gone, hence `undefined`.
  const found = filterGroups(groups, search).find(({ key }) => key === 'team:1')
  expect(found?.markets.map(({ label }) => label)).toEqual(labels)
})

test.each([
  ['1', 'tournament:1'],
  ['over', 'team:1'],
  ['unknown', undefined],
])('focusing the portfolio on "%s" selects the group %s', (focus, key) => {
  // Two groups have the `eventId` "1", and the tournament wins because it is sorted first. "over"
  // matches no contest id, so the search falls through to the outcome keys.
  expect(focusedGroup(groups, focus)?.key).toBe(key)
})

test('a position without a price counts neither in the portfolio’s value nor in its cost', () => {
  const priced = held()
  const prices = new Map([
    [priced.order_context_hash, { order_context_hash: priced.order_context_hash, best_bid: 0.5 }],
  ])
  const unpriced = held({ order_context_hash: 'unpriced' })
  // 25 contracts × 0.5 = 12.5 dollars, which is 2.5 above the cost of 10. The other position's
  // cost appears under `unpriced` alone.
  expect(marketValue([priced, unpriced], prices)).toEqual({ value: 12.5, delta: 2.5, unpriced: 10 })
  expect(marketValue([unpriced], prices)).toBeUndefined()
})

test.each([
  [10, { best_bid: 0.42, best_price: 0.45 }, 4.2],
  [10, { best_price: 0.45 }, 4.5],
  [10, { best_bid: 0, best_price: 0.45 }, 0],
  [0, { best_bid: 0.42 }, undefined],
  [10, undefined, undefined],
])('%s contracts with the prices %j are worth %s dollars', (contracts, quote, value) => {
  // A bid of 0 is a real price and gives 0 dollars, whereas a missing bid falls back to
  // `best_price`.
  expect(currentValue({ contracts }, quote && { order_context_hash: 'a', ...quote })).toBe(value)
})
