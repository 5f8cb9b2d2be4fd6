import type { World } from '@quorvex/service/world'
import type { Engagement, Share, Standing } from '../core/engagement'
import { ranked, sharesByPlace } from '../core/standings'
import { type Match, seedOf } from '../tournament/tree'
import { isDecided, isPostponed, losersOf, updateWinners } from '../tournament/winners'
import {
  type Bracket,
  type BracketContest,
  bracketContestOf,
  pointsOf,
  UPSET_MULTIPLIER,
} from './play'

/** `result_ind` is missing until the match has a winner. */
export function pickRecord(play: BracketContest, match: Match, side_id: string) {
  const winner = play.winners.get(match.match_id)
  const underdog = isUnderdog(play, match, side_id)
  const isRight = winner === side_id
  return {
    round_event_id: match.match_id,
    pick_side_id: side_id,
    status: winner ? 'closed' : 'open',
    result_ind: winner && (isRight ? 'win' : 'lose'),
    points: isRight ? pickWorth(match, underdog) : 0,
    underdog: isRight && underdog,
  }
}

/** Only picks in the first round can be upsets, because only there both sides are known in advance. */
function isUnderdog({ tree }: BracketContest, match: Match, side_id: string): boolean {
  const others = match.sides?.filter(({ id }) => id !== side_id) ?? []
  return others.some(({ id }) => seedOf(tree, id) < seedOf(tree, side_id))
}

function pickWorth({ round }: Match, underdog: boolean): number {
  return pointsOf(round) * (underdog ? UPSET_MULTIPLIER : 1)
}

/** Returns the points that a bracket has, and the most that it can still reach. */
export function pointsFor(play: BracketContest, { picks }: Bracket) {
  const eliminated = new Set(losersOf(play.tree, play.winners))
  let points = 0
  let stillPossible = 0
  for (const match of play.tree.matches) {
    const side = picks.get(match.match_id)
    if (!side) continue
    points += pickRecord(play, match, side).points
    const isOpen = !play.winners.has(match.match_id) && !eliminated.has(side)
    if (isOpen) stillPossible += pickWorth(match, isUnderdog(play, match, side))
  }
  return { points, possible_points: points + stillPossible }
}

export function standings(world: World, engagement: Engagement): Standing[] {
  const play = bracketContestOf(engagement)
  updateWinners(world, play.tree, play.winners)
  return play.brackets.map(bracket => {
    return {
      entry_id: bracket.entry_id,
      player_id: bracket.player_id,
      score: pointsFor(play, bracket).points,
      hasNotPlayed: bracket.picks.size === 0,
    }
  })
}

/** The best bracket wins the whole pot, once the tournament is decided. */
export function grade(world: World, engagement: Engagement): Share[] | undefined {
  const { tree, winners } = bracketContestOf(engagement)
  updateWinners(world, tree, winners)
  if (!isDecided(world, tree, winners)) return isPostponed(world, tree) ? [] : undefined
  return sharesByPlace(ranked(world, engagement), [100])
}

/** Counts how many brackets have picked each side of each match. */
export function pickDistribution({ tree, brackets }: BracketContest) {
  return tree.matches.flatMap(match => {
    const counts = new Map<string, number>()
    for (const { picks } of brackets) {
      const side = picks.get(match.match_id)
      if (side) counts.set(side, (counts.get(side) ?? 0) + 1)
    }
    return [...counts].map(([pick_side_id, pick_count]) => ({
      round_event_id: match.match_id,
      pick_side_id,
      pick_count,
    }))
  })
}
