import type { World } from '@quorvex/service/world'
import type { Engagement, Share, Standing } from '../core/engagement'
import { feeOf, potAccount } from '../core/money'
import { activeEntries } from '../core/records'
import { followMatches, isDecided, isPutOff } from '../tournament/winners'
import { type Auction, auctionOf } from './auction'

/** What is in the pot beside the players' escrow. */
export function potWithoutEscrow(world: World, engagement: Engagement): number {
  if (engagement.settled) return engagement.settled.pot
  const escrow = [...auctionOf(engagement).escrow.values()].reduce((sum, cents) => sum + cents, 0)
  return world.ledger.balance(potAccount(engagement)) - escrow
}

/**
 * How much of the pot each owner has earned, as a part of 1. Every round is worth half as much again
 * as the one before, and its winners share that evenly.
 */
function earnedBy({ tree, winners, items }: Auction, player_id: string): number {
  const worths = tree.rounds.map(({ number }) => 1.5 ** (number - 1))
  const total = worths.reduce((sum, worth) => sum + worth, 0)
  const owned = new Set(
    items.filter(({ highest }) => highest?.player_id === player_id).map(({ side_id }) => side_id),
  )
  return tree.matches.reduce((sum, { match_id, round }) => {
    if (!owned.has(winners.get(match_id) ?? '')) return sum
    const matches = tree.matches.filter(match => match.round === round).length
    return sum + (worths[round.number - 1] ?? 0) / total / matches
  }, 0)
}

export function standings(world: World, engagement: Engagement): Standing[] {
  const auction = auctionOf(engagement)
  followMatches(world, auction.tree, auction.winners)
  const pot = potWithoutEscrow(world, engagement)
  const payout = pot - feeOf(engagement, pot)
  return activeEntries(engagement).map(({ entry_id, player_id }) => {
    const won = engagement.winnings.get(entry_id)
    const projected = Math.floor(payout * earnedBy(auction, player_id))
    const score = (won ?? projected) / 100
    return { entry_id, player_id, score, detail: { projected_winnings: score } }
  })
}

/** What sides earned that nobody bought goes to the other owners. */
export function grade(world: World, engagement: Engagement): Share[] | undefined {
  const auction = auctionOf(engagement)
  const { tree, winners, state } = auction
  followMatches(world, tree, winners)
  if (state !== 'closed') return undefined
  if (!isDecided(world, tree, winners)) return isPutOff(world, tree) ? [] : undefined
  return activeEntries(engagement).map(({ entry_id, player_id }) => ({
    entry_id,
    player_id,
    weight: earnedBy(auction, player_id),
  }))
}
