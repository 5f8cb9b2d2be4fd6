/*
 * Tests orders, sales, challenges and settlement on a market with two opposite outcomes, away and
 * home, where each player starts with $100 in cash. A bid on one outcome serves as an offer of the
 * other at a dollar minus the price, and a winning contract pays $1. Amounts given to `buy` and
 * `sell` are in dollars, and a sale's amount is what the contracts cost, not what they bring.
 * Ledger amounts are in cents. `finish` takes the away score first and settles the game.
 */
import { playerById } from '@quorvex/service/players'
import { contestById } from '@quorvex/service/sports'
import { purseOf } from '@quorvex/service/world'
import { orderActivity } from '../records/activity'
import { listChallenges } from '../records/challengeRecords'
import { trackRecord } from '../records/playerTrades'
import { openMarket } from '../testing'
import { updateGame } from './markets/games'
import { publish } from './publish'
import { accept, decline } from './trading/challenges'
import { cancel, workingOrder } from './trading/orders'

test('a market order fills from the offers, and its unfilled part keeps the price collar', () => {
  const { away, home, join, book } = openMarket()
  const [buyer, seller, latecomer] = [join(), join(), join()]
  seller.buy(home, 0.6, 30)
  // $30 at 60¢ is a bid for 50 home contracts. An away buyer can have the opposite ones at 40¢
  // each, so 50 × 0.4 = $20 is on offer.
  expect(book(away).levels).toEqual([{ price: 0.4, size: 20 }])

  const answer = buyer.buy(away, 0.4, 50, { collar_pct: 0.02 })
  expect(answer.portfolio_entry).toMatchObject({
    contracts: 50,
    invested: 20,
    resting_buy_orders: [{ price: 0.4, open_amt: 30, called_amt: 20, order_type: 'market' }],
  })
  // The whole $50 has left the purse: $20 paid for contracts, and $30 is held for the waiting
  // part. That part bids for 75 contracts, which a home buyer sees as 75 × 0.6 = $45.
  expect(buyer.cash()).toBe(50)
  expect(book(home).levels).toEqual([{ price: 0.6, size: 45 }])

  // The waiting order bids 40¢, and its collar lets it pay up to 42¢. So a buyer of the opposite
  // outcome has to bid at least 58¢.
  latecomer.buy(home, 0.57, 10)
  expect(latecomer.held(home)?.contracts).toBe(0)
  latecomer.buy(home, 0.58, 58)
  // The waiting $30 buys 71.43 contracts at 42¢ and is used up, which brings the buyer to 50 +
  // 71.43. The latecomer pays 71.43 × 0.58 = $41.43 for the opposite ones.
  expect(latecomer.held(home)).toMatchObject({ contracts: 71.43, invested: 41.43 })
  expect(buyer.held(away)).toMatchObject({ contracts: 121.43, resting_buy_orders: [] })
})

test('an order fills at the best waiting price first, then from the oldest order at that price', () => {
  const { away, home, join } = openMarket()
  const [worst, first, second, buyer] = [join(), join(), join(), join()]
  worst.buy(home, 0.55, 5.5)
  first.buy(home, 0.6, 6)
  second.buy(home, 0.6, 6)
  // This order has the best price for the buyer's next one. It is skipped, because
  // players never trade with themselves.
  buyer.buy(home, 0.7, 7)
  buyer.buy(away, 0.45, 6)
  // Each home order is for 10 contracts. At 40¢ the $6 buys 15 of the opposite ones: 10 against
  // the first order and 5 against the second. The worst order would cost 45¢, which the limit
  // allows, but the money runs out before its turn.
  expect(buyer.held(away)).toMatchObject({ contracts: 15, invested: 6, position_price: 0.4 })
  expect([worst, first, second].map(player => player.held(home)?.contracts)).toEqual([0, 10, 5])
})

test('an open sale ends before its game is settled, so that it doesn’t look filled', () => {
  const { world, away, home, join, finish } = openMarket()
  const [seller, maker] = [join(), join()]
  maker.buy(home, 0.6, 6)
  seller.buy(away, 0.4, 4)
  seller.sell(away, 0.9, 4)
  // Sends what the setup has queued before `deliver` is replaced, so that `pushedEntries` holds
  // just what the end of the game causes.
  world.outbox.flush()

  const pushedEntries: unknown[] = []
  world.outbox.deliver = push => {
    if ('player' in push && push.player === seller.player_id) pushedEntries.push(push.frame.entry)
  }
  finish(3, 7)
  world.outbox.flush()
  // The first frame shows the sale gone while all 10 contracts are still held, and null then
  // removes the entry. If the sale disappeared together with the contracts, it would look as if it
  // had been filled.
  const held = expect.objectContaining({ contracts: 10, resting_sell_orders: [] })
  expect(pushedEntries.filter(entry => entry !== undefined)).toEqual([held, null])
})

test('a sale above cost pays back the cost at once and the gain at settlement', () => {
  const { world, away, home, join, finish } = openMarket()
  const [seller, maker, taker] = [join(), join(), join()]
  maker.buy(home, 0.6, 6)
  seller.buy(away, 0.4, 4)
  taker.buy(away, 0.55, 5.5)
  seller.sell(away, 0.55, 4)
  // The taker pays $5.50 for the 10 contracts. $4 of it returns the seller's cost, and the gain of
  // $1.50 stays held until the result is known.
  expect(seller.cash()).toBe(100)
  expect(seller.held(away)).toMatchObject({ contracts: 0, cash_from_sales: 5.5, positions: [] })
  const [sold] = seller.history()
  expect(sold).toMatchObject({ invested: 4, cash_from_sales: 4, net_winnings: 0 })

  world.clock.advance(60_000)
  finish(7, 3)
  // Away wins. The taker's 10 contracts pay $10, so 100 - 5.5 + 10 = 104.5, and the seller now
  // gets the $1.50. The maker's lost $6 covers both gains, and the three balances still add up to
  // $300.
  expect([seller, maker, taker].map(player => player.cash())).toEqual([101.5, 94, 104.5])
  // The late gain is added to the sale's cash, 4 + 1.5, and doesn't count as winnings, because the
  // seller held no contracts at the end.
  expect(seller.history()).toMatchObject([
    { ...sold, cash_from_sales: 5.5, winnings: 0, position: 0, result_ind: 'win' },
  ])
  expect(taker.history()).toMatchObject([{ invested: 5.5, net_winnings: 10, result_ind: 'win' }])
})

// Both rows sell the same 10 contracts at a gain of $1.50 and differ in the away score: 0 to 3 is
// a loss, 3 to 3 a draw.
test.each([
  [
    'the activity of a losing pick that was sold at a gain shows the payout, not a loss',
    0,
    'Settled after your sale',
    '$1.50 paid out',
  ],
  [
    'the activity of a pick that was sold at a gain says that a draw doesn’t pay the gain',
    3,
    'No result',
    'The $1.50 gained by selling is not paid',
  ],
])('%s', (_what, away_score, title, detail) => {
  const { world, away, home, join, finish } = openMarket()
  const [seller, maker, taker] = [join(), join(), join()]
  maker.buy(home, 0.6, 6)
  const [order_id = ''] = seller.buy(away, 0.4, 4).order_context?.order_ids ?? []
  taker.buy(away, 0.55, 5.5)
  seller.sell(away, 0.55, 4)
  finish(away_score, 3)
  const { activity } = orderActivity(world, seller.player_id, order_id)
  expect(activity.at(-1)).toMatchObject({ title: expect.stringContaining(title), detail })
})

test('if two orders form one position, each order’s page says that the payout is for the whole position', () => {
  const { world, away, home, join, finish } = openMarket()
  const [player, maker] = [join(), join()]
  maker.buy(home, 0.5, 20)
  const [order_id = ''] = player.buy(away, 0.5, 10).order_context?.order_ids ?? []
  player.buy(away, 0.5, 10)
  finish(7, 3)
  const { activity } = orderActivity(world, player.player_id, order_id)
  // Each order bought 20 contracts at 50¢, and the win pays $1 for each of the 40. The page of the
  // first order alone would be misleading if it showed $40 without saying that this covers both.
  expect(activity.at(-1)?.detail).toBe('$40.00 paid out for the whole position')
})

test('a draw refunds all players, including those who sold or bought resold contracts', () => {
  const { world, away, home, join, finish } = openMarket()
  const [winner, loser, maker, taker] = [join(), join(), join(), join()]
  world.ledger.move('outside', purseOf(winner.player_id, 'promo'), 10_00, 'A gift')
  maker.buy(home, 0.6, 12)
  winner.buy(away, 0.4, 4, { promo: true })
  loser.buy(away, 0.4, 4)
  taker.buy(away, 0.55, 5.5)
  winner.sell(away, 0.55, 4)
  taker.buy(away, 0.3, 3)
  loser.sell(away, 0.3, 4)
  // The winner's cost of $4 goes back to the promotional funds that paid for it, while the gain of
  // $1.50 waits. The loser sells for $3 what cost $4, which leaves 96 + 3 = 99 in cash.
  expect([winner.promo(), loser.cash()]).toEqual([10, 99])

  finish(3, 3)
  // At the draw $21.50 is still held. It goes back as $12 to the maker, $8.50 to the taker and $1
  // to the loser for the loss on the sale. The winner's gain is not paid, otherwise the money
  // wouldn't suffice for these refunds.
  expect([winner, loser, maker, taker].map(player => player.cash())).toEqual([100, 100, 100, 100])
  expect(winner.promo()).toBe(10)
  expect(loser.history()).toMatchObject([{ invested: 4, cash_from_sales: 3, net_winnings: 1 }])
})

test('winnings from promotional funds are cash, and unspent promotional funds stay promotional', () => {
  const { world, away, home, join, finish } = openMarket()
  const [player, maker] = [join(), join()]
  world.ledger.move('outside', purseOf(player.player_id, 'promo'), 10_00, 'A gift')
  maker.buy(home, 0.5, 5)
  player.buy(away, 0.5, 10, { promo: true })
  finish(1, 0)
  // The maker's $5 covers 10 contracts, so half of the $10 order fills. The win pays $10 in cash,
  // and the $5 that stayed unfilled goes back to the promotional funds.
  expect([player.promo(), player.cash()]).toEqual([5, 110])
})

test('an earlier loss on an outcome doesn’t change what a later sale returns', () => {
  const { world, away, home, join } = openMarket()
  const [player, maker, taker] = [join(), join(), join()]
  world.ledger.move('outside', purseOf(player.player_id, 'promo'), 10_00, 'A gift')
  maker.buy(home, 0.5, 20)
  taker.buy(away, 0.2, 10)
  player.buy(away, 0.5, 10, { promo: true })
  player.sell(away, 0.2, 10)
  // The 20 contracts bring 20 × 0.2 = $4. Sold below cost, they return all of it to the
  // promotional funds, and $6 is lost.
  expect([player.promo(), player.cash()]).toEqual([4, 100])

  player.buy(away, 0.5, 10)
  taker.buy(away, 0.4, 8)
  player.sell(away, 0.4, 10)
  // The next 20 contracts are paid for in cash and bring 20 × 0.4 = $8, so 90 + 8 = 98. If the
  // earlier loss of $6 still counted, part of this money could end up in the wrong purse.
  expect([player.promo(), player.cash()]).toEqual([4, 98])
})

test('the notification about an order or sale that fills in parts gives the total', () => {
  const { world, away, home, join } = openMarket()
  const [player, other] = [join(), join()]
  const latestNotification = () => {
    publish(world, () => undefined)
    // The newest notification comes first in the list.
    const [{ title, body } = {}] = playerById(world, player.player_id).notifications.notifications
    return `${title?.split(' ')[0]} ${body}`
  }
  player.buy(away, 0.5, 25)
  // $22 and $3 at 50¢ fill the player's 50 contracts in two parts, 44 and 6. The notification must
  // name $25, not the $3 of the last part.
  for (const stake of [22, 3]) other.buy(home, 0.5, stake)
  expect(latestNotification()).toBe('Filled $25.00 at 50¢')
  player.sell(away, 0.4, 25)
  // The sale covers the 50 contracts that cost $25. At 40¢ they bring $20, again in two parts.
  for (const stake of [15, 5]) other.buy(away, 0.4, stake)
  expect(latestNotification()).toBe('Sold $20.00 at 40¢')
})

test('a practice order fills from the real offers without using them up, and its unfilled part waits', () => {
  const { away, home, join, book, finish } = openMarket()
  const [student, maker] = [join(), join()]
  maker.buy(home, 0.6, 30)
  const practice = { market_type: 'FREE', collar_pct: 0.02 }
  expect(student.buy(away, 0.4, 25, practice).portfolio_entry).toMatchObject({
    contracts: 50,
    resting_buy_orders: [{ open_amt: 5 }],
  })
  // The real offer still shows its full $20, although the practice order has filled 50 contracts
  // from it.
  expect(book(away).levels).toEqual([{ price: 0.4, size: 20 }])
  expect([student.practice(), student.cash()]).toEqual([975, 100])
  finish(1, 0)
  // The 50 contracts pay $50 and the unfilled $5 is refunded: 975 + 50 + 5 = 1030.
  expect(student.practice()).toBe(1030)
  expect(student.history('FREE')).toHaveLength(1)
})

test('only the challenged player can accept a challenge, and both stakes are held', () => {
  const { world, away, home, join, book, finish } = openMarket()
  const [challenger, rival, stranger] = [join(), join(), join()]
  const send = () =>
    challenger.buy(away, 0.4, 10, { h2h_id: rival.player_id }).order_context?.order_ids[0] ?? ''

  const declined = send()
  // A challenge waits for one particular player, so the public book doesn't offer it to others.
  expect(book(home).levels).toEqual([])
  // The challenger's $10 at 40¢ is for 25 contracts, so the rival has to put up 25 × 0.6 = $15.
  expect(rival.held(home)?.h2h_challenges).toMatchObject([
    { order_id: declined, direction: 'received', status: 'pending', amount: 15, price: 0.6 },
  ])
  expect(() => accept(world, stranger.player_id, declined)).toThrow('We couldn’t find')
  publish(world, () => decline(world, rival.player_id, declined))
  expect([challenger.cash(), rival.held(home)]).toEqual([100, undefined])

  const accepted = send()
  publish(world, () => accept(world, rival.player_id, accepted))
  expect([challenger.cash(), rival.cash()]).toEqual([90, 85])
  // Contracts from a challenge can't be sold, so both players stay bound to it until the result.
  expect(rival.sell(home, 0.6, 15)).toMatchObject({ placement_status: 'failed' })
  finish(0, 7)
  // Home wins, and the rival receives $1 for each of the 25 contracts: 85 + 25 = 110.
  expect([challenger.cash(), rival.cash()]).toEqual([90, 110])
})

// None of these payouts is a whole number of cents: $7.13 at 37¢ pays 19.27027…. If each side were
// rounded separately, the two players could see different amounts.
test.each([
  [1.5, 0.99],
  [50, 0.99],
  [7.13, 0.37],
])('both players of a challenge for $%d at $%d see what it pays', (amount, price) => {
  const { world, away, home, join } = openMarket()
  const [challenger, rival] = [join(), join()]
  const { order_context } = challenger.buy(away, price, amount, { h2h_id: rival.player_id })
  // Read while the challenge is still pending. The payout it is compared with comes from the
  // holding after acceptance, so what was announced must match what was agreed.
  const challenges = [challenger.held(away), rival.held(home)].flatMap(
    entry => entry?.h2h_challenges ?? [],
  )
  publish(world, () => accept(world, rival.player_id, order_context?.order_ids[0] ?? ''))
  const pays = expect.closeTo(rival.held(home)?.potential_winnings ?? 0, 6)
  expect(challenges.map(own => own.amount / own.price)).toEqual([pays, pays])
})

test('an unfilled order is refunded when it is cancelled or expires, or when the game ends', () => {
  const { world, away, join, finish } = openMarket()
  const player = join()
  const expire_time = world.clock.iso(world.clock.now() + 60_000)
  player.buy(away, 0.3, 20, { expire_time })
  const [order_id = ''] = player.buy(away, 0.3, 10).order_context?.order_ids ?? []
  player.buy(away, 0.2, 5)
  // All three orders hold their money: 100 - 20 - 10 - 5. Each of the next steps releases one of
  // them, first the $10 by cancelling, then the $20 by expiry and finally the $5 by the end of the
  // game.
  expect(player.cash()).toBe(65)
  publish(world, () => cancel(world, workingOrder(world, player.player_id, order_id)))
  expect(player.cash()).toBe(75)
  // Reaching the expiry time exactly is enough for the order to expire.
  world.clock.advance(60_000)
  expect(player.cash()).toBe(95)
  finish(1, 0)
  expect([player.cash(), player.held(away)]).toEqual([100, undefined])
  world.clock.stop()
})

test('a game that starts early cancels the orders that would expire at its planned start', () => {
  const { world, contest_id, away, home, join } = openMarket()
  const [bidder, rival] = [join(), join()]
  const start = contestById(world, contest_id).starts_at
  const expire_time = world.clock.iso(start)
  bidder.buy(away, 0.3, 20, { expire_time })
  bidder.buy(away, 0.3, 15, { expire_time, h2h_id: rival.player_id })
  bidder.buy(away, 0.2, 10, { expire_time: world.clock.iso(start + 60_000) })
  updateGame(world, contest_id, { status: 'live' })
  // The order for $20 and the challenge for $15 are refunded. The order for $10 expires a minute
  // after the planned start, so it goes on waiting with its money held.
  expect(bidder.cash()).toBe(90)
  // A client that doesn't know yet that the game started early may still send an order that expires at the
  // planned start. Such an order is refused.
  expect(bidder.buy(away, 0.3, 20, { expire_time })).toMatchObject({ placement_status: 'failed' })
  const [challenge] = listChallenges(world, rival.player_id, 'received')
  expect(Date.parse(String(challenge?.expire_datetime))).toBeLessThan(start)
  // This bid would match an away order at 30¢ if one were still open. The remaining order at 20¢
  // needs a home bid of at least 80¢, so the bidder gets no contracts.
  rival.buy(home, 0.7, 7)
  expect(bidder.held(away)).toMatchObject({ contracts: 0 })
  world.clock.stop()
})

// Each row names a case, the terms that replace those of a valid order for $10 at 40¢, and a part
// of the expected message. 100.01 is one cent more than a player starts with.
test.each([
  [
    'on an outcome without a market',
    { order_context_hash: 'team:1:101:away:team:2:0' },
    'isn’t open',
  ],
  ['at a fraction of a cent', { price: 0.405 }, 'whole cents'],
  ['at a price of a dollar', { price: 1 }, '1¢ to 99¢'],
  ['for more cash than the player has', { amount: 100.01 }, 'enough cash'],
  ['for more promo bucks than the player has', { promo: true }, 'enough promo bucks'],
  ['with an expiry in the past', { expire_time: '2020-01-01T00:00:00.000Z' }, 'already passed'],
])('an order %s is refused, and nothing changes', (_what, terms, reason) => {
  const { away, join } = openMarket()
  const player = join()
  const answer = player.buy(away, 0.4, 10, terms)
  expect(answer).toEqual({ placement_status: 'failed', error: expect.stringContaining(reason) })
  expect([player.cash(), player.held(away)]).toEqual([100, undefined])
})

test('a player can’t sell more than they hold, or the same contracts twice', () => {
  const { away, home, join } = openMarket()
  const [seller, maker] = [join(), join()]
  maker.buy(home, 0.6, 6)
  seller.buy(away, 0.4, 4)
  expect(seller.sell(away, 0.9, 4.01)).toMatchObject({ placement_status: 'failed' })
  expect(seller.sell(away, 0.9, 3)).toMatchObject({ placement_status: 'placed' })
  // $3 of the $4 is already on offer, though not sold yet, so at most $1 more can be offered.
  expect(seller.sell(away, 0.9, 1.01)).toMatchObject({ error: 'You don’t hold that much.' })
})

test('contracts that a cancelled sale didn’t sell can be offered again, to the last one', () => {
  const { world, away, home, join } = openMarket()
  const [seller, maker, taker] = [join(), join(), join()]
  maker.buy(home, 0.6, 6)
  seller.buy(away, 0.4, 4)
  const [order_id = ''] = seller.sell(away, 0.9, 4).order_context?.order_ids ?? []
  taker.buy(away, 0.9, 1.8)
  // The taker's $1.80 at 90¢ bought 2 contracts. The other 8 are still held, but `positions` is
  // empty because all of them are on offer.
  expect(seller.held(away)).toMatchObject({ contracts: 8, positions: [] })
  publish(world, () => cancel(world, workingOrder(world, seller.player_id, order_id)))
  expect(seller.held(away)).toMatchObject({ invested: 3.2, positions: [{ position: 3.2 }] })
  // The 8 contracts left after cancelling cost 8 × 0.4 = $3.20. Selling that amount must offer
  // exactly 8 again, since a remainder lost in rounding would stay behind in `positions`.
  expect(seller.sell(away, 0.8, 3.2).portfolio_entry).toMatchObject({
    positions: [],
    resting_sell_orders: [{ open_amt: 8 }],
  })
})

test('the notification about a challenge on a postponed game says so, not that time ran out', () => {
  const { world, contest_id, away, join } = openMarket()
  const [challenger, rival] = [join(), join()]
  challenger.buy(away, 0.4, 10, { h2h_id: rival.player_id })
  // The challenge is still unanswered at this point, so calling off the game ends it and returns
  // the challenger's $10.
  updateGame(world, contest_id, { status: 'postponed', settle: true })
  const [news] = playerById(world, rival.player_id).notifications.notifications
  expect(news?.title).toMatch(/challenged you, but the game was called off$/)
  expect(challenger.cash()).toBe(100)
})

test('a track record counts only positions that were held to the result as won or lost', () => {
  const { world, away, home, join, finish } = openMarket()
  const [holder, seller, maker, buyer] = [join(), join(), join(), join()]
  maker.buy(home, 0.6, 12)
  holder.buy(away, 0.4, 4)
  seller.buy(away, 0.4, 4)
  buyer.buy(away, 0.5, 5)
  seller.sell(away, 0.5, 4)
  finish(7, 3)
  const rates = [holder, seller, maker].map(({ player_id }) => trackRecord(world, player_id))
  // Having sold everything before the result, the seller has neither won nor lost, so the rate is
  // null and not 0 like the maker's. The sold position still counts as settled.
  expect(rates.map(({ win_rate }) => win_rate)).toEqual([1, null, 0])
  expect(rates.map(({ settled_positions }) => settled_positions)).toEqual([1, 1, 1])
})
