import { type Result, resultOf } from '@quorvex/service/exchange'
import { type Contest, isOpen } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { Engagement, Entry, Share, Standing } from '../core/engagement'
import { activeEntries } from '../core/records'
import { ranked, sharesByPlace } from '../core/standings'
import {
  type Competition,
  competitionOf,
  PAYOUT_MODES,
  type Parlay,
  type PlayerPick,
} from './competition'
import { combinedOdds, payoutAtOdds } from './odds'
import { picksOf } from './picks'

/** Calculated from the game's score each time, so that a corrected score also corrects the standings. */
export function resultOfPick({ selection: { outcome } }: PlayerPick): Result | undefined {
  return isOpen(outcome.pair.contest) ? undefined : resultOf(outcome)
}

/** `result` is missing while the wager isn't decided. */
export function wagerResult(wager: PlayerPick | Parlay): { result?: Result; returned: number } {
  const result = 'legs' in wager ? resultOfParlay(wager) : resultOfPick(wager)
  const returned = { win: payoutTerms(wager).potential, draw: wager.stake, lose: 0 }
  return { result, returned: result ? returned[result] : 0 }
}

function resultOfParlay({ legs }: Parlay): Result | undefined {
  const results = legs.map(resultOfPick)
  if (results.includes('lose')) return 'lose'
  if (results.includes(undefined)) return undefined
  return results.includes('win') ? 'win' : 'draw'
}

/**
 * Returns a wager's odds and what it pays if it wins. Legs that were drawn or called off are ignored: the
 * parlay pays as if it had only the other legs.
 */
export function payoutTerms(wager: PlayerPick | Parlay): { odds?: number; potential: number } {
  if (!('legs' in wager)) return wager
  const legs = wager.legs.filter(leg => resultOfPick(leg) !== 'draw')
  if (legs.length === 0) return { potential: wager.stake }
  const odds = combinedOdds(legs.map(({ price }) => price))
  return { odds, potential: payoutAtOdds(wager.stake, odds) }
}

/**
 * Replaces these fields of the standings once the contest is settled or cancelled,
 * because nothing is left to play then.
 */
const NOTHING_LEFT_TO_PLAY = { picks_remaining: 0, pending: 0, open_stake: 0, open_potential: 0 }

export function standings(_world: World, engagement: Engagement): Standing[] {
  const game = competitionOf(engagement)
  const standing = game.scoring === 'wins' ? byWins : byReturns
  const isOver = engagement.status === 'settled' || engagement.status === 'cancelled'
  return activeEntries(engagement).map(entry => {
    const row = standing(game, entry)
    return isOver ? { ...row, detail: { ...row.detail, ...NOTHING_LEFT_TO_PLAY } } : row
  })
}

function byWins(game: Competition, { entry_id, player_id }: Entry): Standing {
  const picks = picksOf(game, player_id)
  const results = picks.map(resultOfPick)
  const count = (result?: Result) => results.filter(other => other === result).length
  return {
    entry_id,
    player_id,
    score: count('win'),
    hasNotPlayed: picks.length === 0,
    detail: {
      wins: count('win'),
      losses: count('lose'),
      draws: count('draw'),
      pending: count(undefined),
      picks_remaining: Math.max(0, game.requiredPicks - picks.length),
    },
  }
}

function byReturns(game: Competition, { entry_id, player_id }: Entry): Standing {
  const wagers = [...game.picks, ...game.parlays].filter(each => each.player_id === player_id)
  const settled = wagers.filter(wager => wagerResult(wager).result)
  const open = wagers.filter(wager => !wagerResult(wager).result)
  const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)
  const returned = sum(settled.map(wager => wagerResult(wager).returned))
  return {
    entry_id,
    player_id,
    score: (returned - sum(settled.map(({ stake }) => stake))) / 100,
    hasNotPlayed: wagers.length === 0,
    detail: {
      settled_winnings: returned / 100,
      open_stake: sum(open.map(({ stake }) => stake)) / 100,
      // Only the profit: the stakes are in `open_stake`.
      open_potential: sum(open.map(wager => payoutTerms(wager).potential - wager.stake)) / 100,
      pending: open.length,
    },
  }
}

/** Returns the players' shares once every game of the contest has been paid out or postponed. */
export function grade(world: World, engagement: Engagement): Share[] | undefined {
  const { selections, payoutMode, picks, parlays } = competitionOf(engagement)
  const isDecided = selections.every(({ outcome }) => isPaidOut(outcome.pair.contest))
  if (selections.length === 0 || !isDecided) return undefined
  const taken = [...picks, ...parlays.flatMap(({ legs }) => legs)]
  if (!taken.some(({ selection }) => wasPlayed(selection.outcome.pair.contest))) return []
  const rows = ranked(world, engagement)
  const weights = PAYOUT_MODES[payoutMode]
  // Round the number of winners down. If more than half of the players won, the pot wouldn't
  // be enough to double their money.
  const half = Math.max(1, Math.floor(rows.length / 2))
  return sharesByPlace(rows, weights === 'top half' ? Array(half).fill(1) : [...weights])
}

/** A final score can still be corrected until the game is paid out. */
function isPaidOut(game: Contest): boolean {
  return game.status === 'postponed' || wasPlayed(game)
}

function wasPlayed({ status }: Contest): boolean {
  return status === 'closed'
}
