/*
 * Checks how a market's line is chosen, how its outcomes become selections, and which markets and
 * contests may be offered. Most cases start from one shared spread market and vary the trades, the
 * price or the game around it. Variants are made by spreading that market into a new object, so no
 * case affects another.
 */
import type { BoardContest, BoardMarket, MarketDefinition, TradedLine } from '@quorvex/api'
import {
  bulkMarketOptions,
  type ContestSelection,
  consensusLine,
  isPickable,
  marketSelections,
  marketsWithSelections,
  offerableMarkets,
} from './selections'

const DEFINITIONS: Record<string, MarketDefinition> = {
  1: { market_id: 1, type: 'Winner' },
  2: { market_id: 2, type: 'Spread' },
  3: { market_id: 3, type: 'Total' },
}
const getDef = (id: string) => DEFINITIONS[id]

/**
 * Both quotes describe one line: home at 2.5 is away at -2.5 seen from the other side. The book's
 * line is therefore -2.5, given for the away side.
 */
const spread: BoardMarket = {
  market_id: 2,
  level: 'contest',
  description: 'Spread',
  is_spread_market: true,
  sides: [
    { side: 'away', side_id: 4, liquidities: [{ price: 0.48, variable: -2.5 }] },
    { side: 'home', side_id: 5, liquidities: [{ price: 0.5, variable: 2.5 }] },
  ],
}

/**
 * The default price of 0.5 is within the relevant range, so a trade counts unless a case overrides
 * last_price.
 */
const trade = (side_id: number, variable: number, volume: number, rest: object = {}) =>
  ({ market_id: 2, side_id, variable, volume, last_price: 0.5, ...rest }) satisfies TradedLine

// In the third case, the home trade at 4.5 counts as -4.5 for away, so that line wins with 4 + 3 =
// 7 against 6. In the fourth, volumes are equal and the later trade decides; the lower line would
// otherwise win. In the last, 0.15 is itself excluded, so a volume of 90 counts for nothing.
test.each<[string, TradedLine[], number, string]>([
  ['the book’s line without trades', [], -2.5, 'book'],
  ['the most traded line', [trade(4, -3.5, 10), trade(4, -4.5, 5)], -3.5, 'traded'],
  [
    'the line with the most trades on both sides together',
    [trade(4, -3.5, 6), trade(5, 4.5, 4), trade(4, -4.5, 3)],
    -4.5,
    'traded',
  ],
  [
    'the line that was traded last, of two traded equally often',
    [trade(4, -3.5, 5, { last_at: '2026-01-02' }), trade(4, -4.5, 5, { last_at: '2026-01-01' })],
    -3.5,
    'traded',
  ],
  [
    'the book’s line if only long shots were traded',
    [trade(4, -9.5, 90, { last_price: 0.15 })],
    -2.5,
    'book',
  ],
])('a market is offered at %s', (_what, traded, line, basis) => {
  expect(consensusLine(spread, traded, true)).toEqual({ line, basis })
})

test('of two lines equally close to even money, the lower one is offered, whatever the available amounts are', () => {
  // Both prices are 0.02 away from 0.5, so only the line can break the tie. The line that must
  // lose comes first and has the larger amount.
  const quotes = [
    { price: 0.52, variable: 48.5, available: 900 },
    { price: 0.48, variable: 47.5, available: 10 },
  ]
  const sides = [
    { side: 'over', side_id: 1, liquidities: quotes },
    { side: 'under', side_id: 2, liquidities: quotes },
  ]
  // Over and under share one number, so the second side's line isn't negated.
  expect(consensusLine({ market_id: 3, sides }, [], false)).toEqual({ line: 47.5, basis: 'book' })
})

test('each side is offered at its own line, with odds only where there is a price', () => {
  const game = { contest_id: 9, contest_type: 'team', title: 'Comets @ Foxes' } as const
  // The part of the key after its last colon is the side's own line.
  const keysAt = (traded: TradedLine[]) =>
    marketSelections(game, spread, getDef, traded).map(({ order_context_hash, odds, priced }) => [
      order_context_hash.split(':').at(-1),
      odds,
      priced,
    ])
  // A price of 0.48 gives 100 × 0.52 / 0.48, rounded to 108; even money gives -100.
  expect(keysAt([])).toEqual([
    ['-2.5', 108, true],
    ['2.5', -100, true],
  ])
  // A home trade at 3.5 moves away to -3.5. The book quotes nothing there, so the outcomes stay
  // listed but have no odds.
  expect(keysAt([trade(5, 3.5, 1)])).toEqual([
    ['-3.5', undefined, false],
    ['3.5', undefined, false],
  ])
})

test('a total without a line is not offered', () => {
  // Without quotes or trades, both outcomes are filtered out, and a market with no selections is
  // dropped.
  const sides = [{ side: 'over' }, { side: 'under' }]
  const total = { market_id: 3, description: 'Total', sides }
  const game = { contest_id: 9, contest_type: 'team' } as const
  expect(marketsWithSelections({ ...game, markets: [total] }, getDef)).toEqual([])
})

test('a selected outcome can be removed even after its line has moved', () => {
  const game: BoardContest = { contest_id: 9, contest_type: 'team', markets: [spread] }
  const [offered] = marketsWithSelections(game, getDef)
  // It keeps its contest and market ids, which is how a chosen outcome finds its market once its
  // key is no longer offered.
  const moved = {
    ...offered?.selections[0],
    order_context_hash: 'at another line',
  } as ContestSelection
  // The same market in another game must not show up here.
  const other = { ...moved, order_context_hash: 'elsewhere', contest_id: '8' }
  const chosen = new Map([moved, other].map(selection => [selection.order_context_hash, selection]))
  const [market] = marketsWithSelections(game, getDef, undefined, chosen)
  expect(market?.selections).toEqual([...(offered?.selections ?? []), moved])
})

test('a market can be added to all games that offer it, unless it is about a single athlete', () => {
  const winner = { ...spread, market_id: 1, is_spread_market: false, description: 'Winner' }
  const game = (contest_id: number, markets: BoardMarket[]) =>
    ({ contest_id, contest_type: 'team', markets }) as const
  const props = game(3, [
    { ...winner, level: 'athlete' },
    { ...winner, sides: [] },
  ])
  expect(offerableMarkets(props)).toEqual([])
  // Winner has two games with two outcomes each, hence 4. It comes first because more games offer
  // it, although Spread is listed first and sorts earlier by label.
  const options = bulkMarketOptions(
    [game(1, [spread, winner]), game(2, [winner]), props],
    getDef,
    new Map(),
  )
  expect(options.map(({ label, games, selections }) => [label, games, selections.length])).toEqual([
    ['Winner', 2, 4],
    ['Spread', 1, 2],
  ])
})

test.each([
  ['team', 1, true, true],
  ['match', -1, false, true],
  ['tournament', -1, true, true],
] as const)(
  'a contest of type %s that starts in %d hours is allowed in a pick’em: %s, in a wager contest: %s',
  (contest_type, hours, pickem, wager) => {
    // A fixed time is passed in as now, so the result doesn't depend on when the test runs.
    const now = Date.parse('2026-12-23T12:00:00Z')
    const scheduled_datetime = new Date(now + hours * 3_600_000).toISOString()
    const contest = { contest_id: 1, contest_type, scheduled_datetime }
    expect([isPickable(contest, 'pickem', now), isPickable(contest, 'wager', now)]).toEqual([
      pickem,
      wager,
    ])
  },
)
