import { splitCents, type World } from '@quorvex/service/world'
import type { Engagement, Share, Standing } from '../core/engagement'
import { potAccount, potMoney } from '../core/money'
import { activeEntries } from '../core/records'
import type { Match, Tree } from '../tournament/tree'
import { isDecided, isPostponed, updateWinners } from '../tournament/winners'
import { type Auction, auctionOf } from './auction'

/** Subtracts the players' escrow, which is in the same account. */
export function pot(world: World, engagement: Engagement): number {
  const escrow = [...auctionOf(engagement).escrow.values()].reduce((sum, cents) => sum + cents, 0)
  return world.ledger.balance(potAccount(engagement)) - escrow
}

/**
 * Returns how much the given matches are worth. Each round is worth 1.5 times the round before,
 * divided evenly among its matches.
 */
function worthOf({ matches }: Tree, isIncluded: (match: Match) => boolean): number {
  return matches.filter(isIncluded).reduce((sum, { round }) => {
    const inRound = matches.filter(match => match.round === round).length
    return sum + 1.5 ** (round.number - 1) / inRound
  }, 0)
}

/** Returns the worth of all matches that the player's sides have won. */
function worthOfWins({ tree, winners, items }: Auction, player_id: string): number {
  const owned = new Set(
    items.filter(({ highest }) => highest?.player_id === player_id).map(({ side_id }) => side_id),
  )
  return worthOf(tree, ({ match_id }) => owned.has(winners.get(match_id) ?? ''))
}

/** The score is what a player is sure to win, whoever wins the remaining matches. */
export function standings(world: World, engagement: Engagement): Standing[] {
  const auction = auctionOf(engagement)
  const { tree, winners } = auction
  updateWinners(world, tree, winners)
  const players = activeEntries(engagement)
  const secured = splitCents(potMoney(world, engagement).paid, [
    ...players.map(({ player_id }) => worthOfWins(auction, player_id)),
    worthOf(tree, ({ match_id }) => !winners.has(match_id)),
  ])
  return players.map(({ entry_id, player_id }, index) => {
    const score = (engagement.winnings.get(entry_id) ?? secured[index] ?? 0) / 100
    return { entry_id, player_id, score, detail: { projected_winnings: score } }
  })
}

/**
 * Returns shares in proportion to what each player's sides have won. Unsold sides have no owner, so their
 * part of the pot goes to the owners of the other sides.
 */
export function grade(world: World, engagement: Engagement): Share[] | undefined {
  const auction = auctionOf(engagement)
  const { tree, winners, state } = auction
  updateWinners(world, tree, winners)
  if (state !== 'closed') return undefined
  if (!isDecided(world, tree, winners)) return isPostponed(world, tree) ? [] : undefined
  return activeEntries(engagement).map(({ entry_id, player_id }) => ({
    entry_id,
    player_id,
    weight: worthOfWins(auction, player_id),
  }))
}
