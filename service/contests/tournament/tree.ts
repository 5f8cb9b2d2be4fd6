import {
  type Competitor,
  type Contest,
  findContest,
  matchesOf,
  ofType,
} from '@quorvex/service/sports'
import { defineState, Refusal, type World } from '@quorvex/service/world'

export type Tournament = Pick<Contest, 'contest_id' | 'title' | 'starts_at' | 'competitors'>

/** Tournaments that aren't on the exchange. */
export const offExchangeTournamentsIn = defineState<Map<string, Tournament>>(() => new Map())

/** The draw of a tournament: who plays whom, round by round. */
export type Tree = { tournament: Tournament; rounds: Round[]; matches: Match[] }

export type Round = { round_id: string; number: number; name: string }

/** A match of the first round has `sides`. In later rounds the winners of its two `feeders` play. */
export type Match = {
  match_id: string
  round: Round
  number: number
  sides?: [Competitor, Competitor]
  feeders?: [Match, Match]
}

const LAST_ROUNDS = ['Final', 'Semi-finals', 'Quarter-finals']

/**
 * Returns the tournaments that contests can be about: they haven't started, and each round
 * halves the field down to one winner.
 */
export function contestTournaments(world: World): Contest[] {
  return ofType(world, 'tournament').filter(
    ({ status, stage, competitors }) =>
      status === 'scheduled' && stage !== 'future' && isPowerOfTwo(competitors.length),
  )
}

export function treeOf(world: World, tournament_id: string): Tree {
  const traded = findContest(world, tournament_id)
  const tournament =
    traded?.contest_type === 'tournament'
      ? traded
      : offExchangeTournamentsIn(world).get(tournament_id)
  if (!tournament || !isPowerOfTwo(tournament.competitors.length)) {
    throw new Refusal(404, 'There is no such bracket.')
  }
  const { contest_id, competitors } = tournament
  // The ids are derived from the tournament's own, so that every tree of it has the same ones.
  const idOf = (number: number) => `${contest_id}${String(number).padStart(3, '0')}`
  const count = Math.log2(competitors.length)
  const rounds: Round[] = []
  const matches: Match[] = []
  let before: Match[] = []
  for (let number = 1; number <= count; number++) {
    const name = LAST_ROUNDS[count - number] ?? `Round ${number}`
    const round = { round_id: idOf(900 + number), number, name }
    rounds.push(round)
    const games = Array.from({ length: competitors.length / 2 ** number }, (_, index) => {
      const match: Match = {
        match_id: idOf(matches.length + index + 1),
        round,
        number: matches.length + index + 1,
      }
      const [first, second] = competitors.slice(index * 2, index * 2 + 2)
      const [one, other] = before.slice(index * 2, index * 2 + 2)
      if (one && other) match.feeders = [one, other]
      else if (first && second) match.sides = [first, second]
      return match
    })
    matches.push(...games)
    before = games
  }
  return { tournament, rounds, matches }
}

/** Returns when the tournament starts, or 0 if it has started. After that nobody may pick or buy its sides. */
export function startTimeOf(
  world: World,
  { tree: { tournament }, winners }: { tree: Tree; winners: ReadonlyMap<string, string> },
): number {
  if (winners.size > 0) return 0
  const traded = findContest(world, tournament.contest_id)
  const games = traded ? [traded, ...matchesOf(world, traded)] : []
  return games.every(({ status }) => status === 'scheduled') ? tournament.starts_at : 0
}

export function matchOf({ matches }: Tree, match_id: string): Match {
  const match = matches.find(other => other.match_id === match_id)
  if (!match) throw new Refusal(404, 'That game isn’t part of this bracket.')
  return match
}

/** Returns the ids of the two sides of a match. A side is undefined until its previous match has a winner. */
export function sidesOf(
  match: Match,
  winners: ReadonlyMap<string, string>,
): (string | undefined)[] {
  if (match.sides) return match.sides.map(({ id }) => id)
  return match.feeders?.map(({ match_id }) => winners.get(match_id)) ?? []
}

/** Returns the side's position in the ranking at the start. 1 is the favourite. */
export function seedOf({ tournament }: Tree, side_id: string): number {
  const order = [...tournament.competitors].sort((a, b) => (a.rank || 999) - (b.rank || 999))
  return order.findIndex(({ id }) => id === side_id) + 1
}

function isPowerOfTwo(count: number): boolean {
  return count >= 2 && Number.isInteger(Math.log2(count))
}
