/*
 * Follows selections from their hashes to what a cell shows. Most cases share one small board from
 * boardWith: game 1 with markets 5 and 7, and game 2 with a single market. The tables for pick'ems
 * and wager contests each change a base PickState, and stateOf finds the cell and runs cellState
 * on it. The remaining tests cover grouping, names, the next game to pick, the sums of wagers, the
 * count of entries and winnings.
 */
import type { GameStatus } from '../../games'
import { buildPickBoard, nameOf } from './pickBoard'
import { cellState, countEntries, nextGameToPick, type PickState, tallyPicks } from './picks'
import { toWin } from './wager/toWin'

/**
 * The first three parts of a hash are the type, game and market. AWAY and HOME are two sides of
 * market 5 in game 1, OVER is in market 7 of the same game, and LATER is in game 2.
 */
const AWAY = 'team:1:5:away:team:10:0'
const HOME = 'team:1:5:home:team:11:0'
const OVER = 'team:1:7:over:none::47.5'
const LATER = 'team:2:5:away:team:12:0'

/**
 * Takes the ids from the hash, so a selection can't disagree with its own key. The cast only
 * satisfies the type: a 'tournament' hash keeps its type at run time.
 */
const contract = (order_context_hash: string, title: string) => {
  const [type, event_id = '', market_id = ''] = order_context_hash.split(':')
  return { order_context_hash, event_id, market_id, event_type: type as 'team', title }
}

/**
 * OVER is listed first on purpose for the sort: market 7 is met before market 5. Only game 1 has a
 * board and a status, so game 2 has no start time and counts as not started.
 */
const boardWith = (status: Partial<GameStatus> = {}) =>
  buildPickBoard(
    [
      contract(OVER, 'Over 47.5'),
      contract(AWAY, 'Foxes'),
      contract(HOME, 'Owls'),
      contract(LATER, 'Elks'),
    ],
    {
      boards: new Map([
        ['1', { contest_id: 1, contest_type: 'team', scheduled_datetime: '2030-01-01T18:00:00Z' }],
      ]),
      statuses: new Map([['1', { live: false, closed: false, ...status }]]),
      definitions: new Map(),
    },
  )

/**
 * Needs some competition_pick_id, because cellState disables a pick'em pick without one. The hash
 * serves as the id.
 */
const pick = (order_context_hash: string, more = {}) => ({
  competition_pick_id: order_context_hash,
  order_context_hash,
  ...more,
})

/**
 * A limit of 0 means no limit, and the balance of 0 doesn't matter here, since cellState checks it
 * only for wagers.
 */
const PICKEM: PickState = {
  canPlay: true,
  isWager: false,
  tallies: new Map(),
  limit: 0,
  entriesMade: 0,
  balance: 0,
}
const WAGER: PickState = { ...PICKEM, isWager: true, balance: 8 }

test('selections are grouped by game and market, and games without a start time come last', () => {
  const board = boardWith()
  expect(board.map(({ contestId, label }) => [contestId, label])).toEqual([
    ['1', 'Contest 1'],
    ['2', 'Contest 2'],
  ])
  expect(board[0]?.markets.map(({ marketId }) => marketId)).toEqual(['5', '7'])
})

test('the “yes” and “no” outcomes about one competitor keep their own titles', () => {
  // Both keys point to team 10, which is on the board as 'Foxes'. If sideOf used that name for
  // every side, the two outcomes would read the same.
  const keys = ['yes', 'no'].map(side => `tournament:1:201:${side}:team:10:0`)
  const [game] = buildPickBoard(
    keys.map((key, index) => contract(key, index === 0 ? 'Foxes to win' : 'Foxes not to win')),
    {
      boards: new Map([
        [
          '1',
          { contest_id: 1, contest_type: 'tournament', participants: [{ id: 10, name: 'Foxes' }] },
        ],
      ]),
      definitions: new Map(),
    },
  )
  expect(game?.markets[0]?.sides.map(nameOf)).toEqual(['Foxes to win', 'Foxes not to win'])
})

test.each<[string, string, Partial<GameStatus>, Partial<PickState>, object]>([
  ['an open side can be picked', HOME, {}, {}, { selected: false, disabled: false }],
  [
    'the other side of a picked one can’t be picked',
    HOME,
    {},
    { tallies: tallyPicks([pick(AWAY)]) },
    { status: 'Other side', disabled: true },
  ],
  [
    'a pick can be removed, even when the limit is reached',
    AWAY,
    {},
    { tallies: tallyPicks([pick(AWAY)]), limit: 1, entriesMade: 1 },
    { selected: true, disabled: false },
  ],
  [
    'a pick can’t be pressed while it is being removed',
    AWAY,
    {},
    { tallies: tallyPicks([pick(AWAY)]), isRemoving: true },
    { selected: true, disabled: true },
  ],
  [
    'no more sides can be picked when the limit is reached',
    HOME,
    {},
    { limit: 3, entriesMade: 3 },
    { status: 'Limit reached', disabled: true },
  ],
  ['a live game takes no picks', HOME, { live: true }, {}, { status: 'Started', disabled: true }],
  [
    'a pick on a live game can still be pressed, because the service decides whether it can be removed',
    AWAY,
    { live: true },
    { tallies: tallyPicks([pick(AWAY)]) },
    { status: undefined, selected: true, disabled: false },
  ],
  [
    'a closed game takes no picks',
    HOME,
    { closed: true },
    {},
    { status: 'Closed', disabled: true },
  ],
  ['a visitor can’t pick', HOME, {}, { canPlay: false }, { disabled: true }],
])('in a pick’em, %s', (_case, hash, status, pickState, expected) => {
  // Compares only the fields that a row lists, so a row without a status says nothing about it.
  expect(stateOf(hash, { ...PICKEM, ...pickState }, status)).toMatchObject(expected)
})

test.each<[string, Partial<PickState>, boolean, object]>([
  [
    'an outcome of a live game can be picked while there is a balance left',
    {},
    true,
    { disabled: false },
  ],
  ['nothing can be picked when the balance is spent', { balance: 0 }, true, { disabled: true }],
  ['an outcome without a price can’t be picked', {}, false, { status: 'No price', disabled: true }],
  [
    'a second wager can be placed on the same outcome',
    { tallies: tallyPicks([pick(HOME)]) },
    true,
    { status: 'Add more', disabled: false },
  ],
  [
    'a parlay can’t have two legs of the same game',
    { legs: [OVER] },
    true,
    { status: 'Same game', disabled: true },
  ],
  [
    'a leg can be removed from the parlay',
    { legs: [HOME] },
    true,
    { status: 'Added', selected: true, disabled: false },
  ],
])('in a wager contest, %s', (_case, pickState, hasPrice, expected) => {
  // Every wager case runs on a live game, where a pick'em would answer 'Started'.
  const live = { live: true }
  expect(stateOf(HOME, { ...WAGER, ...pickState }, live, hasPrice)).toMatchObject(expected)
})

test('after a pick, the next game is the first one with a market left to pick', () => {
  const board = boardWith()
  const next = (picked: string, more: string[] = []) =>
    nextGameToPick(board, picked, { ...PICKEM, tallies: tallyPicks(more.map(hash => pick(hash))) })
  // Market 5 is done through the pick just made, but market 7 of game 1 is still free.
  expect(next(AWAY)?.contestId).toBe('1')
  // With OVER picked too, game 1 has nothing left and the search moves on to game 2.
  expect(next(AWAY, [OVER])?.contestId).toBe('2')
  // The search starts at the game of the latest pick and doesn't wrap around, so the free markets
  // of game 1 are not offered.
  expect(next(LATER)).toBeUndefined()
})

test('wagers on one outcome are added up, without the legs of parlays', () => {
  const wager = { stake: 10, potential_winnings: 19 }
  const tallies = tallyPicks([
    pick(HOME, wager),
    pick(HOME, { stake: 5, potential_winnings: 9.5 }),
    pick(AWAY, { competition_parlay_id: 3 }),
  ])
  // The stakes add up to 10 + 5 = 15 and the potential to 19 + 9.5 = 28.5. AWAY is a parlay leg,
  // so it gets no tally at all.
  expect([...tallies]).toEqual([
    [HOME, { firstPick: pick(HOME, wager), count: 2, stake: 15, potential: 28.5 }],
  ])
})

test('every outcome with picks counts as one entry, and so does every parlay', () => {
  const picks = [pick(AWAY, { result_ind: 'void' }), pick(OVER), pick(OVER)]
  // AWAY is one entry even though it is void, the two picks on OVER are one, and the parlay is
  // one: 3.
  expect(countEntries(picks, [{ competition_parlay_id: 1 }])).toBe(3)
})

test.each([
  [12.5, 150, 18.75],
  [10, -200, 5],
  [3, 250, 7.5],
  [10, undefined, 0],
])('a stake of %d at odds of %s wins %d', (amount, odds, winnings) => {
  // Positive odds are the win on a stake of 100, so 12.5 at 150 wins 12.5 × 1.5 = 18.75. Negative
  // odds are the stake that wins 100, so 10 at -200 wins 5. Without odds the win is 0.
  expect(toWin(amount, odds)).toBe(winnings)
})

/**
 * Searches the whole board because cellState needs the market and game around a side, to see its
 * other sides and whether play is closed.
 */
function stateOf(hash: string, pickState: PickState, status: Partial<GameStatus>, hasPrice = true) {
  for (const game of boardWith(status)) {
    for (const market of game.markets) {
      const side = market.sides.find(({ contract }) => contract.order_context_hash === hash)
      if (side) return cellState({ side, market, game }, hasPrice, pickState)
    }
  }
  // A hash that isn't on the board makes toMatchObject fail, so a mistyped case can't pass
  // unnoticed.
  return undefined
}
