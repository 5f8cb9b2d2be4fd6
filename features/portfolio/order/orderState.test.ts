/*
 * Checks how an order, its entry, its game and its activity turn into badges, labels, the sellable
 * share and evidence. Small builders fill in the required fields, so each case names only what
 * matters to it. The cases go through orderStateOf first, as the page does, and hand its result to
 * the label helpers.
 */
import type {
  ActivityContest,
  ActivityOrder,
  OrderActivityEvent,
  PortfolioEntry,
} from '@quorvex/api'
import { evidenceIn, orderStateOf, remainderLabel, statusBadge } from './orderState'

const order = (fields: Partial<ActivityOrder> = {}): ActivityOrder => ({ order_id: 1, ...fields })
const entry = (fields: Partial<PortfolioEntry> = {}): PortfolioEntry => ({
  order_context_hash: 'a',
  ...fields,
})
/**
 * The ID is a string here but a number in the order above. They still match, because orderStateOf
 * compares them as strings.
 */
const restingBuy = (open_amt: number) =>
  entry({ resting_buy_orders: [{ order_id: '1', price: 0.4, open_amt }] })
const event = (kind: string, type?: string): OrderActivityEvent => ({ id: kind, kind, type })

// Each row holds the expected badge, the expected label for the unfilled amount, the fields of the
// order and, optionally, its entry. An amount of exactly 0.005 counts as nothing: the second order
// is filled, and the challenge with that accepted amount is still waiting.
test.each<[string, string | undefined, Partial<ActivityOrder>, PortfolioEntry?]>([
  ['Working', 'Still working', { open_amt: 5 }, restingBuy(5)],
  ['Filled', undefined, { open_amt: 0.005 }, restingBuy(0.005)],
  ['Partly filled', 'Never filled', { status: 'cancelled', called_amt: 4, open_amt: 6 }],
  ['Expired', undefined, { status: 'cancelled', cancel_type: 'expired' }],
  ['Cancelled', undefined, { status: 'cancelled' }],
  ['Waiting on them', 'Waiting on them', { order_type: 'h2h', called_amt: 0.005, open_amt: 9 }],
  ['Accepted', undefined, { order_type: 'h2h', called_amt: 9 }],
  [
    'Withdrawn or declined',
    'Never accepted',
    { order_type: 'h2h', status: 'cancelled', open_amt: 9 },
  ],
  ['Expired', undefined, { order_type: 'h2h', status: 'cancelled', cancel_type: 'expired' }],
  // Without the default value, Jest would pass its `done` callback as the last argument.
])(
  'an order has the badge "%s", and the label %s for its unfilled amount',
  (badge, remainder, fields, held = undefined) => {
    const state = orderStateOf(order(fields), { entry: held })
    expect(statusBadge(order(fields), state.isOpen, []).label).toBe(badge)
    expect(remainderLabel(order(fields), state)).toBe(remainder)
    // A settlement in the activity overrides each of the badges above, even for cancelled orders.
    expect(statusBadge(order(fields), state.isOpen, [event('settled')]).label).toBe('Settled')
  },
)

const GAME: ActivityContest = { contest_id: 5, contest_type: 'match', status: 'live' }

test('a position can’t be sold if it is held in a head-to-head, while its order is still open, or after the game', () => {
  const fill = { position_id: 1, position: 10, price: 0.5 }
  // The challenger is what marks these contracts as part of a head-to-head.
  const challengeFill = { ...fill, challenger: { player_id: 8 } }
  const h2h_challenges = [{ order_id: 9, order_context_hash: 'a', status: 'accepted' }]
  // The game is live unless a case passes another one, so selling isn't ruled out by the game
  // itself.
  const sellableOf = (fields: Partial<PortfolioEntry>, contest = GAME) =>
    orderStateOf(order(), { entry: entry({ position: 20, ...fields }), contest }).sale
  // The first three cases give a value: only ordinary contracts, a mix, and only head-to-head
  // contracts. The other five give undefined: a practice position, a position of 0, a buy order
  // that still rests, no entry at all, and a game that is over.
  expect([
    sellableOf({ positions: [fill] }),
    sellableOf({ positions: [fill, challengeFill], h2h_challenges }),
    sellableOf({ positions: [challengeFill], h2h_challenges }),
    sellableOf({ positions: [challengeFill], h2h_challenges, market_type: 'FREE' }),
    sellableOf({ positions: [challengeFill], h2h_challenges, position: 0 }),
    sellableOf({ ...restingBuy(5), positions: [fill] }),
    orderStateOf(order(), {}).sale,
    sellableOf({ positions: [fill] }, { ...GAME, status: 'final' }),
  ]).toEqual(['all', 'part', 'locked', ...Array(5)])
})

test('the activity of an order tells what the player has experienced, such as a fill or a sale', () => {
  // The type of an event takes precedence over its kind, so the second event counts as a fill
  // although it was "placed". The third is a fill as well and adds no duplicate. The first has no
  // matching evidence and is left out.
  const activity = [event('placed'), event('placed', 'fill'), event('filled'), event('sale_filled')]
  expect(evidenceIn(activity)).toEqual(['order.filled', 'position.sold'])
})
