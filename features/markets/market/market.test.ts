/*
 * Checks the logic behind the market page: how offers become lines and outcomes, which line is
 * shown, how the price history is plotted, and how a closing price is judged. Most tests call
 * plain functions with small hand-made boards. The one for a line that outlives its offers renders
 * the hook, because that behaviour depends on state kept between renders. The fixtures at the top
 * are shared and aren't modified by the tests.
 */
import type { BoardContest, BoardMarket, MarketDefinition, PriceLevel } from '@quorvex/api'
import { act, renderHook } from '@testing-library/react-native'
import { closingValue } from './closingValue'
import { historyChart, type TradePoint } from './historyChart'
import { linesWithOffers, outcomesAt, subjectsOf } from './marketView'
import { lineToShow, useMarketSelection } from './useMarketSelection'

const level = (variable: number | undefined, price: number, available = 10): PriceLevel => ({
  variable,
  price,
  available,
})

/**
 * The participants are in the order away, home, which is how a side finds its team by index. The
 * athletes are deliberately not in the order of their names, so that sorting has an effect.
 */
const game: BoardContest = {
  contest_id: 42,
  contest_type: 'team',
  participants: [
    { id: 7, name: 'Harbor Kites' },
    { id: 8, name: 'Mesa Owls' },
  ],
  athletes: [
    { athlete_id: 22, name: 'Bo Reed', position: 'C' },
    { athlete_id: 21, name: 'Ada Pike', position: 'G' },
  ],
}

/**
 * Lines are expressed from the home side here, so an away line of 3.5 counts as −3.5.
 */
const spread: MarketDefinition = {
  market_id: 2,
  type: 'Spread',
  trade_side: 'home',
  side_options: [
    { side: 'away', id_source: 'team', parseable_title: '{team} {var_1}' },
    { side: 'home', id_source: 'team', parseable_title: '{team} {var_1}' },
  ],
}

const points: MarketDefinition = {
  market_id: 4,
  type: 'Stat',
  level: 'athlete',
  side_options: [
    { side: 'over', id_source: 'athlete' },
    { side: 'under', id_source: 'athlete' },
  ],
}

describe('a spread', () => {
  const market: BoardMarket = {
    market_id: 2,
    sides: [
      {
        side: 'away',
        liquidities: [level(3.5, 0.44, 99), level(3.5, 0.41, 50), level(3.5, 0.41, 25)],
      },
      { side: 'home', liquidities: [level(-3.5, 0.6), level(-4.5, 0.5)] },
    ],
  }

  test('has one line for both sides, which is that of the trade side', () => {
    expect(linesWithOffers(market, spread, undefined)).toEqual([-4.5, -3.5])
  })

  // The selected −3.5 is turned back into 3.5 for the away side. Its lowest price, 0.41, is
  // offered twice, so 50 + 25 = 75 are available, and the 99 at 0.44 don't count.
  test('shows the best price at the selected line, and the total amount offered at that price', () => {
    expect(outcomesAt(game, market, spread, undefined, -3.5)).toMatchObject([
      {
        title: 'Harbor Kites +3.5',
        price: 0.41,
        available: 75,
        orderContextHash: 'team:42:2:away:team:7:3.5',
      },
      { title: 'Mesa Owls -3.5', price: 0.6, orderContextHash: 'team:42:2:home:team:8:-3.5' },
    ])
  })

  // Both outcomes come from the definition's side options, not from the board. Without a line, the
  // hash ends in 0.
  test('has outcomes even before there are any offers', () => {
    expect(outcomesAt(game, { market_id: 2 }, spread, undefined, undefined)).toMatchObject([
      { price: 0, liquid: false, orderContextHash: 'team:42:2:away:team:7:0' },
      { price: 0, liquid: false, orderContextHash: 'team:42:2:home:team:8:0' },
    ])
  })
})

test('a market on athletes has separate lines and prices for each athlete, sorted by name', () => {
  const market: BoardMarket = {
    market_id: 4,
    supported_positions: ['G', 'C'],
    sides: [
      { side: 'over', side_type: 'athlete', side_id: 22, liquidities: [level(9.5, 0.5)] },
      { side: 'over', side_type: 'athlete', side_id: 21, liquidities: [level(6.5, 0.3)] },
    ],
  }
  // Ids from the roster and from the sides are compared as strings and deduplicated, so an athlete
  // with offers is still listed once.
  const subjects = subjectsOf(game, market, points)
  expect(subjects.map(({ name }) => name)).toEqual(['Ada Pike', 'Bo Reed'])

  // Nobody offers the under for this athlete, so that outcome is still expected, at price 0.
  const [ada] = subjects
  expect(linesWithOffers(market, points, ada)).toEqual([6.5])
  expect(outcomesAt(game, market, points, ada, 6.5)).toMatchObject([
    { label: 'O 6.5', price: 0.3, orderContextHash: 'team:42:4:over:athlete:21:6.5' },
    { label: 'U 6.5', price: 0, orderContextHash: 'team:42:4:under:athlete:21:6.5' },
  ])
})

// After the description, each row has the offered lines, the current line, whether the player
// picked it, the line from the URL and the expected result. A picked line takes precedence over
// the URL, an unpicked one yields to it, and if neither is offered, the first line is used.
test.each([
  ['the lowest line at first', [7.5, 8, 8.5], undefined, false, undefined, 7.5],
  ['the line in the URL', [7.5, 8, 8.5], undefined, false, 8, 8],
  ['the selected line while others are added or removed', [6.5, 8, 8.5], 8.5, true, 8, 8.5],
  ['the current line when a lower one is added', [6.5, 7.5], 7.5, false, undefined, 7.5],
  ['another line when the selected one is gone', [7.5, 8], 8.5, true, undefined, 7.5],
  ['no line if there are no offers', [], 8.5, true, 8, undefined],
])('the market page shows %s', (_what, lines, line, isPicked, wanted, expected) => {
  expect(lineToShow(lines, { line, isPicked }, wanted)).toBe(expected)
})

test('a line remains after its last offer is taken, until another athlete is selected', () => {
  // The id is a string here but a number in the roster. Both must lead to the same athlete.
  const posted = {
    side: 'over',
    side_type: 'athlete',
    side_id: '21',
    liquidities: [level(7.5, 0.5)],
  }
  // The sides are the hook's only changing input, so rendering again with an empty list stands for
  // the last offer being taken.
  const { result, rerender } = renderHook(
    (sides: BoardMarket['sides']) =>
      useMarketSelection(
        game,
        { market_id: 4, supported_positions: ['C', 'G'], sides },
        points,
        {},
      ),
    { initialProps: [posted] },
  )
  // The URL asks for nothing, so the first athlete by name, 21, is selected along with the only
  // line.
  expect(result.current.line).toBe(7.5)
  rerender([])
  expect([result.current.line, result.current.lines]).toEqual([7.5, [7.5]])
  // The kept line belongs to athlete 21. It must not carry over to 22, who has no offers.
  act(() => result.current.pickSubject('22'))
  expect([result.current.line, result.current.lines]).toEqual([undefined, []])
})

test('the price chart is centred on 50¢ and has a margin beyond the farthest price', () => {
  const trade = (second: number, price: number): TradePoint => ({
    at: new Date(second * 1000).toISOString(),
    price,
  })
  // The farthest price is 0.4 away from 0.5. With the margin that is 0.4 × 1.15 = 0.46, hence an
  // axis from 0.04 to 0.96.
  const { xRange, yRange, lines } = historyChart([trade(0, 0.5), trade(10, 0.9)])
  expect(xRange).toEqual([0, 10_000])
  expect(yRange.map(price => price.toFixed(2))).toEqual(['0.04', '0.96'])
  expect(lines[1]?.map(([, price]) => price.toFixed(2))).toEqual(['0.50', '0.10'])

  // If all trades happened at the same moment, the last price extends over the whole width.
  for (const prices of [[0.7], [0.6, 0.7]]) {
    // The default only satisfies the type checker, as neither list is empty.
    const [first = 0, ...others] = prices
    const once = historyChart([trade(0, first), ...others.map(price => trade(0, price))])
    // The end is pushed just past the start, and the last price is repeated there. Looking at the
    // last two points covers one trade as well as several.
    expect(once.lines[0]?.slice(-2)).toEqual([
      [0, 0.7],
      [once.xRange[1], 0.7],
    ])
  }
})

// In the second row the difference of −0.0033 rounds to 0 cents but exceeds the tolerance of
// 0.0001, so the sign and the colour still say negative.
test.each([
  [0.45, 0.52, '+7¢', 'positive'],
  [0.5333, 0.53, '−0¢', 'negative'],
  [0.5, 0.5, '+0¢', 'textSecondary'],
])(
  'a position bought at %s that closed at %s has a closing line value of %s',
  (paid, closed, text, color) => {
    expect(closingValue(paid, closed)).toMatchObject({ text, color })
  },
)
