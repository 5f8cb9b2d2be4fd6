/*
 * Checks how the raw markets of a game become what a player sees: outcomes with a line, price,
 * label and order key, then the game's summary, the rows of athletes and the titled sections.
 * Small builders nest into each other: `level` makes an offer, `twoSided` a market of two such
 * lists, and `game` a contest around it. `outcomes` runs one market through that chain.
 * Definitions come from one table that the tests only read, so they don't depend on their order.
 */
import type { BoardContest, BoardMarket, MarketDefinition, PriceLevel } from '@quorvex/api'
import { boardMarketOutcomes } from './cells'
import { buildGameViewV2 } from './gameView'
import { boardPlayerProps } from './playerProps'
import { marketLabel, marketSections } from './sections'

const DEFINITIONS: Record<string, MarketDefinition> = {
  1: { market_id: 1, type: 'Winner', market_group: 'main' },
  2: { market_id: 2, type: 'Spread', market_group: 'main' },
  3: { market_id: 3, type: 'Total', market_group: 'main' },
  4: {
    market_id: 4,
    type: 'Stat',
    stat: 'passing_yards',
    stat_label: 'Passing yards',
    market_group: 'player_stat',
    side_options: [{ side: 'over', parseable_title: '{athlete} over {var_1} {stat}' }],
  },
  5: { market_id: 5, type: 'Yes/No', description: 'Overtime', description_override: true },
}
/**
 * Market 99 has no entry, so its definition is undefined. The tests of sections and names rely on
 * that.
 */
const getDef = (id: string) => DEFINITIONS[id]

function level(price: number, available = 0, variable?: number): PriceLevel {
  return { price, available, variable }
}

/**
 * The id decides the shape: 3 gives over and under, other ids give away and home, and 2 is flagged
 * as a spread.
 */
function twoSided(market_id: number, first: PriceLevel[], second: PriceLevel[]): BoardMarket {
  const isTotal = market_id === 3
  return {
    market_id,
    level: 'contest',
    is_spread_market: market_id === 2,
    sides: [
      { side: isTotal ? 'over' : 'away', side_type: 'team', side_id: 7, liquidities: first },
      { side: isTotal ? 'under' : 'home', side_type: 'team', side_id: 8, liquidities: second },
    ],
  }
}

function game(...markets: BoardMarket[]): BoardContest {
  const participants = [
    { id: 7, name: 'Harbor Kites' },
    { id: 8, name: 'Mesa Owls' },
  ]
  return { contest_id: 42, contest_type: 'team', participants, markets }
}

function outcomes(market: BoardMarket, line?: number) {
  return boardMarketOutcomes(game(market), market, getDef, line)
}

describe('the line of a market', () => {
  test('is the one nearest to even money', () => {
    // At 3.5 the prices are 0.02 and 0 away from 0.5, at 4.5 they are 0.05 and 0.07 away. The
    // first wins although the other has 90 on offer instead of 10. The two sides of a spread have
    // opposite signs.
    const spread = twoSided(
      2,
      [level(0.52, 10, -3.5), level(0.45, 90, -4.5)],
      [level(0.5, 10, 3.5), level(0.57, 90, 4.5)],
    )
    expect(outcomes(spread)).toMatchObject([
      { line: -3.5, label: '-3.5', price: 0.52, available: 10, liquid: true },
      { line: 3.5, label: '+3.5', price: 0.5, available: 10, liquid: true },
    ])
  })

  // In the second case, 0.48 and 0.52 are equally far from 0.5. The lower line is listed last, so
  // the order of the quotes can't be what decides.
  test.each([
    ['the one with more on offer, if prices tie', [level(0.48, 5, 44), level(0.48, 6, 45)], 45],
    ['the lower one, if prices and amounts tie', [level(0.48, 5, 45), level(0.52, 5, 44)], 44],
  ])('is %s', (_promise, quotes, line) => {
    expect(outcomes(twoSided(3, quotes, quotes))[0]?.line).toBe(line)
  })

  test('is one at which both sides have offers, if there is any', () => {
    const total = twoSided(3, [level(0.5, 99, 40), level(0.9, 1, 50)], [level(0.2, 1, 50)])
    expect(outcomes(total).map(({ label }) => label)).toEqual(['O 50', 'U 50'])
  })

  test('can be chosen by the caller', () => {
    const spread = twoSided(2, [level(0.5, 5, -3.5)], [level(0.6, 5, 4.5)])
    // The chosen line is that of the first side; the second gets its negative. Nobody offers -4.5,
    // so that side has price 0 and a generated key, made of the contest's type and id, the market,
    // the side, the side's type and id, and the line.
    expect(outcomes(spread, -4.5)).toMatchObject([
      { line: -4.5, price: 0, orderContextHash: 'team:42:2:away:team:7:-4.5' },
      { line: 4.5, price: 0.6, liquid: true },
    ])
  })

  test('is undefined while there are no offers', () => {
    // Without a line, the generated key ends in 0.
    expect(outcomes(twoSided(3, [], []))).toMatchObject([
      { line: undefined, label: '', price: 0, orderContextHash: 'team:42:3:over:team:7:0' },
      { line: undefined },
    ])
  })
})

test('an outcome has the key of its best offer, or a generated one if the service omits it', () => {
  // The best offer is the cheapest, not the first. The away side takes 0.6, which has no key of
  // its own, so one is generated. The home side has only the offer at 0.61 and keeps that one's
  // key.
  const offers = [{ ...level(0.61, 4), order_context_hash: 'of the service' }, level(0.6, 5)]
  const [away, home] = outcomes(twoSided(1, offers, offers.slice(0, 1)))
  expect(away).toMatchObject({ price: 0.6, orderContextHash: 'team:42:1:away:team:7:0' })
  expect(home).toMatchObject({ price: 0.61, orderContextHash: 'of the service' })
})

test('a side without price levels is offered at its best price', () => {
  const market = twoSided(1, [], [])
  Object.assign(market.sides?.[0] ?? {}, { best_price: 0.531, liquidity: 20 })
  // The price is rounded up to a whole cent: 0.531 becomes 0.54, where ordinary rounding would
  // give 0.53.
  expect(outcomes(market)[0]).toMatchObject({ price: 0.54, available: 20, liquid: true })
})

describe('a game on the board', () => {
  test('derives the price of a side without offers from its opponent, but doesn’t mark it as tradable', () => {
    const view = buildGameViewV2(game(twoSided(1, [level(0.41, 8)], [])), getDef)
    // The missing price is 1 - 0.41 = 0.59. One side with offers is enough for `anyLiquid`.
    expect(view.moneyline).toMatchObject({
      a: { price: 0.41, liquid: true },
      b: { price: 0.59, liquid: false, available: 0 },
    })
    expect(view).toMatchObject({ contestId: '42', total: undefined, anyLiquid: true })
  })

  test('shows the market on the whole game rather than one on a single team', () => {
    // The team's total comes first in the list, so taking the first match would show 20. The under
    // side has no offers and gets its line from the over side.
    const ofTeam = { ...twoSided(3, [level(0.5, 5, 20)], []), level: 'team' }
    const view = buildGameViewV2(game(ofTeam, twoSided(3, [level(0.5, 5, 47.5)], [])), getDef)
    expect(view.total?.b?.label).toBe('U 47.5')
  })
})

test('a market on athletes lists every eligible athlete, those with offers first', () => {
  const market: BoardMarket = {
    market_id: 4,
    level: 'athlete',
    supported_positions: ['QB'],
    sides: [
      { side: 'over', side_type: 'athlete', side_id: 3, liquidities: [level(0.4, 9, 250.5)] },
      { side: 'over', side_type: 'athlete', side_id: 9, liquidities: [] },
    ],
  }
  // Team and athlete share the id 3, so a name looked up among the participants would be wrong.
  const contest = {
    ...game(market),
    participants: [{ id: 3, name: 'A team of the same number' }],
    athletes: [
      { athlete_id: 1, name: 'Ada Quill', position: 'QB', team_id: 7, jersey_number: 4 },
      { athlete_id: 2, name: 'Bo Lark', position: 'K' },
      { athlete_id: 3, name: 'Cy Reed', position: 'QB' },
    ],
  }
  const rows = boardPlayerProps(contest, market, getDef)
  // Athlete 9 has a side but isn't among the athletes, so the name is empty. Ada Quill has no side
  // and is added because of her position; Bo Lark's isn't supported.
  expect(rows.map(({ name, line }) => [name, line])).toEqual([
    ['Cy Reed', 250.5],
    ['', undefined],
    ['Ada Quill', undefined],
  ])
  expect(rows[0]?.over).toMatchObject({ title: 'Cy Reed over 250.5 passing yards', liquid: true })
  // The definition has a title template for 'over' only, so this title is just name and side. The
  // line still comes from the over side.
  expect(rows[0]?.under).toMatchObject({
    title: 'Cy Reed under',
    label: 'U 250.5',
    price: 0,
    line: 250.5,
  })
  // With no line to fill in, the template isn't used, and the outcome says that it needs one.
  expect(rows[2]).toMatchObject({
    teamId: 7,
    jerseyNumber: 4,
    over: {
      title: 'Ada Quill over',
      label: 'Over',
      orderContextHash: 'team:42:4:over:athlete:1:0',
      requiresLine: true,
    },
  })
})

test('the markets of a game are grouped into sections, with the main markets first', () => {
  const market = (market_id: number, liquidity = 0, level = 'contest') => ({
    market_id,
    level,
    liquidity,
  })
  // The markets are out of order on purpose of the check: 3 precedes 1, and the empty market 99
  // precedes the one with 50.
  const contest = game(
    market(5),
    market(99, 0, 'athlete'),
    market(4, 10),
    market(3),
    market(1),
    market(99, 50, 'athlete'),
  )
  const listed = marketSections(contest, getDef).map(({ title, markets }) => [
    title,
    markets.map(({ market_id, liquidity }) => [market_id, liquidity]),
  ])
  // Market 4 belongs to the players by its group, 99 by its level, since it has no definition.
  // Liquidity only orders the two markets 99: market 4 stays ahead with 10 against 50.
  expect(listed).toEqual([
    [
      'Game',
      [
        [1, 0],
        [3, 0],
      ],
    ],
    [
      'Players',
      [
        [4, 10],
        [99, 50],
        [99, 0],
      ],
    ],
    ['More markets', [[5, 0]]],
  ])
  // For a tournament the same three sections remain, but the first two share a title, so titles
  // can't serve as unique keys.
  const tournament = marketSections({ ...contest, contest_type: 'tournament' }, getDef)
  expect(tournament.map(({ title }) => title)).toEqual(['Outright', 'Outright', 'More markets'])
})

test.each([
  ['by its description if the definition prefers that', 5, 'Overtime'],
  ['by its statistic', 4, 'Passing yards'],
  ['by its type', 1, 'Winner'],
  ['by the board’s description if it has no definition', 99, 'From the board'],
])('a market is named %s', (_promise, market_id, label) => {
  // Each market carries the board's description, so the first three cases also show that the
  // definition takes precedence.
  const market = { market_id, description: 'From the board' }
  expect(marketLabel(market, getDef(String(market_id)))).toBe(label)
})
