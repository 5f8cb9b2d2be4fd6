import { type Contest, findContest, isOpen, matchesOf, scoreOf } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import { type Match, matchOf, seedOf, sidesOf, type Tree } from './tree'

/** The id of the winning side, keyed by match id. */
export type Winners = Map<string, string>

/**
 * Reads all results from the exchange. Starts from scratch each time, so that a
 * corrected score corrects the winners.
 */
export function updateWinners(world: World, tree: Tree, winners: Winners) {
  const tournament = findContest(world, tree.tournament.contest_id)
  if (!tournament) return
  const played = matchesOf(world, tournament).filter(match => !isOpen(match))
  winners.clear()
  for (const match of tree.matches) {
    const sides = sidesOf(match, winners)
    const result = played.find(({ competitors }) =>
      competitors.every(({ id }) => sides.includes(id)),
    )
    if (!result || result.status === 'postponed') continue
    const [first, second] = scoreOf(result)
    const winner = result.competitors[first > second ? 0 : 1]
    if (winner) winners.set(match.match_id, winner.id)
  }
}

/** Sets the winner of a match in a tournament that isn't on the exchange. */
export function setWinner(tree: Tree, winners: Winners, match_id: string, side_id: string) {
  const match = matchOf(tree, match_id)
  if (!sidesOf(match, winners).includes(side_id)) {
    throw new Refusal(409, 'That side doesn’t play in this game.')
  }
  if ((winners.get(match_id) ?? side_id) !== side_id) {
    throw new Refusal(409, 'That game has a winner. Take the result back first.')
  }
  winners.set(match_id, side_id)
}

/** Removes a result, unless a later match is based on it. */
export function removeWinner(tree: Tree, winners: Winners, match_id: string) {
  const isUsed = tree.matches.some(
    match =>
      winners.has(match.match_id) && match.feeders?.some(feeder => feeder.match_id === match_id),
  )
  if (isUsed) throw new Refusal(409, 'A later game has been decided already.')
  winners.delete(match_id)
}

export function losersOf({ matches }: Tree, winners: Winners): string[] {
  return matches.flatMap(match => {
    const winner = winners.get(match.match_id)
    return winner ? sidesOf(match, winners).flatMap(id => (id && id !== winner ? id : [])) : []
  })
}

/**
 * Whether all matches have their final winners. The score of a match can still
 * be corrected until it is paid out.
 */
export function isDecided(world: World, { tournament, matches }: Tree, winners: Winners): boolean {
  const traded = findContest(world, tournament.contest_id)
  const isFinal = traded && matchesOf(world, traded).some(({ status }) => status === 'final')
  return !isFinal && matches.every(({ match_id }) => winners.has(match_id))
}

/** Whether the tournament, or every match of it, was postponed, so that nobody will win it. */
export function isPostponed(world: World, { tournament: { contest_id } }: Tree): boolean {
  const tournament = findContest(world, contest_id)
  if (!tournament) return false
  const matches = matchesOf(world, tournament)
  const wasPostponed = ({ status }: Contest) => status === 'postponed'
  return wasPostponed(tournament) || (matches.length > 0 && matches.every(wasPostponed))
}

/** For tests and seed data: plays the next round. The favourites win, unless `upsets` names the other side. */
export function playRound(tree: Tree, winners: Winners, upsets: string[] = []) {
  const next = tree.matches.find(({ match_id }) => !winners.has(match_id))?.round
  const open = (match: Match) => match.round === next && !winners.has(match.match_id)
  for (const match of tree.matches.filter(open)) {
    const sides = sidesOf(match, winners).flatMap(id => id ?? [])
    const [favourite] = [...sides].sort((a, b) => seedOf(tree, a) - seedOf(tree, b))
    const winner = sides.find(id => upsets.includes(id)) ?? favourite
    if (winner) winners.set(match.match_id, winner)
  }
}
