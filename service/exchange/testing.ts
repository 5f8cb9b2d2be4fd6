/*
 * Sets up a world with one open game for tests and returns helpers bound to it. Players who join
 * place orders through the same functions as the routes, and tests read the outcome from the
 * portfolio, history, order book or ledger. Prices and balances are in dollars here, while the
 * ledger counts cents.
 */
import { createPlayer } from '@quorvex/service/players'
import { createWorld, type Purse, purseOf } from '@quorvex/service/world'
import { openGame, updateGame } from './core/markets/games'
import { historyPage } from './records/history'
import { portfolioOf } from './records/portfolio'
import { orderBook } from './records/quotes'
import { placeOrder, placeSale } from './routes/placement'
import type { MarketType } from './state'

/** Opens a game without any offers. `join` creates a player with $100. */
export function openMarket() {
  const world = createWorld()
  const { contest_id, outcomes } = openGame(world, {})
  // The winner market's outcomes are expected with the away team first.
  const [away, home] = outcomes.map(({ order_context_hash }) => order_context_hash)
  if (!away || !home) throw new Error('The game has no winner market')

  function signUp() {
    const { player_id } = createPlayer(world)
    const balance = (purse: Purse) => world.ledger.balance(purseOf(player_id, purse)) / 100
    world.ledger.move('outside', purseOf(player_id, 'cash'), 100_00, 'Deposit')
    return {
      player_id,
      cash: () => balance('cash'),
      promo: () => balance('promo'),
      practice: () => balance('practice'),
      // `more` is spread last, so a test can add fields or replace the ones before it.
      buy: (key: string, price: number, amount: number, more: object = {}) =>
        placeOrder(world, player_id, { order_context_hash: key, price, amount, ...more }),
      // The amount is in whole contracts and is sent in hundredths: 2.5 becomes 250. Rounding
      // removes floating-point residue, as 1.1 * 100 isn't exactly 110.
      sell: (key: string, price: number, amount: number) =>
        placeSale(world, player_id, {
          order_context_hash: key,
          price,
          amount: Math.round(amount * 100),
        }),
      held: (key: string) => portfolioOf(world, player_id, 'FOR_MONEY')[key],
      // Returns one page of at most nine entries, so a test with more would not see them all.
      history: (market_type: MarketType = 'FOR_MONEY') =>
        historyPage(world, player_id, { market_type, from: 0, to: Infinity, limit: 9 }).entries,
    }
  }

  // Ends the game and settles it in the same update, so payouts can be checked right after.
  const finish = (away_score: number, home_score: number) =>
    updateGame(world, contest_id, { status: 'final', away_score, home_score, settle: true })
  const book = (key: string) => orderBook(world, key)

  return { world, contest_id, outcomes, away, home, join: signUp, finish, book }
}
