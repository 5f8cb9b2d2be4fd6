/*
 * Checks the squares board's bid arithmetic, push patches, cell sizes and own rows by calling
 * plain functions, without rendering anything. Most tests fill a contest through contestWith, have
 * boardWith turn it into the board that player 7 sees, and hand that board to the function under
 * test.
 */
import type { EngagementDetail, Square } from '@quorvex/api'
import {
  additionalReserve,
  changeBid,
  minBidFor,
  remainingSquares,
  toggleSquare,
  totalOf,
} from './bidding/basket'
import { buildBoard } from './board'
import { cellSize } from './grid/Grid'
import { ownRows } from './own/ownRows'
import { patchContest } from './patchContest'

/**
 * The given detail is spread last, so a test's own squares or auction_open replace the defaults,
 * and count then no longer matters. Default squares lie in rows of ten: index 13 gets loc_x 3 and
 * loc_y 1.
 */
function contestWith(detail: EngagementDetail<'squares'>['detail'], count = 4) {
  const squares: Square[] = Array.from({ length: count }, (_, index) => ({
    square_v2_id: index,
    loc_x: index % 10,
    loc_y: Math.floor(index / 10),
  }))
  const engagement = { engagement_key: 'squares:8', status: 'open' } as const
  return {
    engagement: { ...engagement, engagement_type: 'squares' as const, title: 'Squares' },
    detail: { squares, square_price: 2, auction_open: true, ...detail },
  } as EngagementDetail<'squares'>
}

/**
 * The viewer is player 7, so in these tests owner 7 means the player's own square and owner 9
 * somebody else's.
 */
const boardWith = (detail: EngagementDetail<'squares'>['detail'], count?: number) =>
  buildBoard(contestWith(detail, count), {
    canPlay: true,
    playerId: 7,
    underWay: new Set(),
  })

test('a live bid must be at least half a dollar higher than the owner’s', () => {
  // 2.25 plus 0.50 gives the minimum of 2.75. A step down stays at that minimum, a step up gives
  // 3.25, and a second toggle takes the square out again.
  const held = { square_v2_id: 'a', owner_player_id: 9, purchase_price: 2.25 }
  const board = boardWith({ squares: [held, { square_v2_id: 'b' }] })
  const basket = toggleSquare(new Map(), board, held)
  expect(minBidFor(board, held)).toBe(2.75)
  expect(changeBid(basket, board, held, -1).get('a')).toBe(2.75)
  expect(changeBid(basket, board, held, 1).get('a')).toBe(3.25)
  expect(toggleSquare(basket, board, held).size).toBe(0)
})

test('a raised sealed bid reserves only the difference, and a player can own half the board', () => {
  const board = boardWith(
    {
      auction_type: 'silent',
      my_bids: [
        { squares_bid_v2_id: 1, square_v2_id: 0, amount: 5 },
        { squares_bid_v2_id: 2, square_v2_id: 5, amount: 5 },
      ],
    },
    25,
  )
  // Square 0 already has 5 reserved, so raising it to 7 adds 2. Square 1 has no bid yet and adds
  // its full 3. That makes 5 to reserve, while the basket's total is 7 + 3 = 10.
  const basket = new Map([
    ['0', 7],
    ['1', 3],
  ])
  expect([additionalReserve(basket, board), totalOf(basket)]).toEqual([5, 10])
  // Half of 25 squares, rounded down, is 12. The two sealed bids own nothing yet, so they take
  // nothing off.
  expect(remainingSquares(board)).toBe(12)
})

test('a push updates the squares that it contains, and the totals that depend on them', () => {
  const contest = contestWith({
    squares: [
      { square_v2_id: 1, owner_player_id: 7, purchase_price: 2, loc_x: 3 },
      { square_v2_id: 2 },
    ],
    bid_counts: { 2: 4 },
    fee_preview: { payout: 1.9, fee_pct: 0.05 },
  })
  // The push writes its ids as strings and the contest as numbers, so this also checks that '1'
  // finds square 1.
  const { engagement, detail } = patchContest(
    contest,
    {
      engagement_key: 'squares:8',
      squares: [{ square_v2_id: '1', owner_player_id: '9', purchase_price: 2.5 }],
      bid_counts: {},
    },
    7,
  )
  // Player 7 loses the only sold square, so my_squares empties and the pot becomes 2.5. Less 5%
  // that is 2.375, which is rounded down to 2.37. Fields that the push leaves out, such as loc_x,
  // stay, and an empty bid_counts erases no count.
  expect(detail).toMatchObject({
    squares: [{ owner_player_id: '9', purchase_price: 2.5, loc_x: 3 }, { square_v2_id: 2 }],
    my_squares: [],
    squares_sold: 1,
    pot: 2.5,
    fee_preview: { payout: 2.37 },
    bid_counts: { 2: 4 },
    auction_open: true,
  })
  expect(engagement).toMatchObject({ status: 'open', prize_pool: 2.37, participant_count: 1 })
  const closed = patchContest(contest, { engagement_key: 'squares:8', status: 'locked' })
  expect([closed.detail.auction_open, closed.engagement.status]).toEqual([false, 'locked'])
})

// A width of 0 must still give a full cell of 56, not one without a size.
test.each([
  [0, 56],
  [400, 48],
  [600, 49],
  [670, 56],
])('in a grid with a width of %i, cells have a width of %i', (width, side) => {
  expect(cellSize(width)).toBe(side)
})

test('the highest bid for a player’s square comes first', () => {
  // The highest amount is in the middle, so neither the given order nor its reverse would pass.
  const offers = [5, 50, 20].map((amount, index) => ({
    squares_offer_v2_id: index,
    square_v2_id: 'a',
    player_id: 9,
    offer_type: 'bid' as const,
    amount,
  }))
  const held = { square_v2_id: 'a', owner_player_id: 7, purchase_price: 2 }
  const sold = { squares: [held], digits_assigned: true, secondary_market: true, offers }
  expect(ownRows(boardWith(sold), [])[0]?.incoming[0]).toEqual(offers[1])
})

test.each([
  ['is winning while the period runs', 'active', true],
  ['is not winning any more when the period is over', undefined, false],
])('a square that the score points to %s', (_promise, status, isLive) => {
  const held = { square_v2_id: 'a', owner_player_id: 7 }
  // The period says live in both cases, so status alone decides the result.
  const period = { period: 4, square_v2_id: 'a', live: true, status }
  const board = boardWith({ squares: [held], auction_open: false, period_scores: [period] })
  expect(ownRows(board, [])).toMatchObject([{ isLive }])
})
