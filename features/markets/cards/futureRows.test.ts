/*
 * Checks which market a tournament's card picks, how its participants are ordered and turned into
 * cells, and how the footer words what is hidden. The tests share one fixture whose markets differ
 * in definition and in number of sides.
 */
import type { BoardContest, BoardSide, MarketDefinition } from '@quorvex/api'
import { describeHidden } from './FutureCard'
import { favouriteRows, mainMarket } from './futureRows'

const WINNER: MarketDefinition = {
  market_id: 201,
  type: 'Winner',
  side_options: [
    { side: 'yes', id_source: 'team', parseable_title: '{team} to win {tournament}' },
    { side: 'no', id_source: 'team' },
  ],
}
/**
 * Only "201" has a definition, so market 301 in the fixture stands for one whose type can't be
 * looked up.
 */
const getDef = (id: string) => (id === '201' ? WINNER : undefined)

/**
 * Leaving out best_price makes a side without a price, though its liquidity is still 40.
 */
function side(word: string, side_id: number, best_price?: number): BoardSide {
  return { side: word, side_type: 'team', side_id, best_price, liquidity: 40 }
}

/**
 * The two markets with id 201 differ only in their sides, so the id alone can't decide between
 * them.
 */
const CUP: BoardContest = {
  contest_id: 9,
  contest_type: 'tournament',
  title: 'the Cup',
  participants: [
    { id: 1, name: 'Kites' },
    { id: 2, name: 'Owls' },
    { id: 3, name: 'Crows' },
  ],
  markets: [
    { market_id: 301, sides: [] },
    { market_id: 201, sides: [] },
    { market_id: 201, sides: [side('yes', 1), side('yes', 2, 0.123), side('no', 2, 0.9)] },
  ],
}

test('if a tournament has several "Winner" markets, the one with the most prices shows, favourites first', () => {
  const market = mainMarket(CUP, getDef)
  // Compares by identity, since a check of the id would also accept the empty market before it.
  expect(market).toBe(CUP.markets?.[2])
  const field = favouriteRows(CUP, market, getDef, 3)
  expect(field.map(({ participant }) => participant.name)).toEqual(['Owls', 'Kites', 'Crows'])
  // The price 0.123 is expected as 0.13, so it is rounded up to a whole cent, not to the nearest
  // one. The "no" option has no title template, hence the plainer "Owls — no".
  expect(field[0]).toMatchObject({
    yes: {
      price: 0.13,
      liquid: true,
      available: 0,
      title: 'Owls to win the Cup',
      orderContextHash: 'tournament:9:201:yes:team:2:0',
    },
    no: { price: 0.9, title: 'Owls — no' },
  })
  // Crows has no side in this market but still gets a cell, with price 0.
  expect(field[2]?.yes).toMatchObject({ price: 0, liquid: false })
})

test('a tournament without a "Winner" market shows its first market, without cells for missing sides', () => {
  // Keeps just market 301, which has neither a definition nor sides.
  const contest = { ...CUP, markets: CUP.markets?.slice(0, 1) }
  const rows = favouriteRows(contest, mainMarket(contest, getDef), getDef, 1)
  // The array must match in length as well, so this also proves that the limit of 1 cuts three
  // participants to one row.
  expect(rows).toMatchObject([{ yes: undefined, no: undefined }])
})

// The cases cover hidden participants alone, a field that just fits with one other market, and
// both together with the plural "markets".
test.each([
  [5, 0, '+2 more in the field'],
  [3, 1, '3 in the field · +1 more market'],
  [4, 2, '+1 more in the field · +2 more markets'],
])(
  'the card of a tournament with %s participants and %s other markets says "%s"',
  (participants, others, text) => {
    expect(describeHidden(participants, others)).toBe(text)
  },
)
