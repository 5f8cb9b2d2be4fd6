/*
 * Fills one player's portfolio from contested pairs of open team games. It first picks six
 * outcomes, then places the orders and challenges on them within a single `publish` call.
 */
import { isOpen, ofType } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { publish } from '../../core/publish'
import { bestBid, bestOffer } from '../../core/trading/book'
import { accept, challenge } from '../../core/trading/challenges'
import { buy, sell } from '../../core/trading/orders'
import type { Outcome } from '../../state'
import { contestedPairs } from './contested'

const DAY = 24 * 3_600_000

/**
 * Gives the player something of everything that a portfolio can show:
 * positions, orders, a sale and challenges.
 */
export function seedPositions(world: World, player_id: string, rival: string) {
  const outcomes = ofType(world, 'team')
    .filter(isOpen)
    .flatMap(game => contestedPairs(world, game).slice(0, 2))
    .map(({ outcomes: [first] }) => first)
  const [held, onSale, working, asked, sent, running] = outcomes
  // Each game gives at most two outcomes, so with fewer than three open games nothing is seeded.
  if (!held || !onSale || !working || !asked || !sent || !running) return
  const terms = ({ key }: Outcome, price: number, stake: number) => ({
    key,
    price,
    stake,
    market_type: 'FOR_MONEY' as const,
    expires_at: world.clock.now() + 2 * DAY,
  })
  publish(world, () => {
    for (const outcome of [held, onSale]) {
      buy(world, player_id, { ...terms(outcome, bestOffer(outcome) ?? 50, 25_00), collar: 2 })
    }
    // Asking 8 cents above the best bid keeps the sale waiting: 48 becomes 56, and 95 stops at 99.
    sell(world, player_id, terms(onSale, Math.min(99, (bestBid(onSale) ?? 50) + 8), 10_00))
    buy(world, player_id, terms(working, Math.max(1, (bestBid(working) ?? 50) - 5), 15_00))

    challenge(world, rival, terms(asked, 45, 10_00), player_id)
    challenge(world, player_id, terms(sent, 55, 20_00), rival)
    // Only this challenge is accepted. The two before it stay unanswered, one in each direction.
    accept(world, rival, challenge(world, player_id, terms(running, 50, 10_00), rival).order_id)
  })
}
