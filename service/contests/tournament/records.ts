import { type Match, seedOf, sidesOf, type Tree } from './tree'
import type { Winners } from './winners'

/** Returns the tournament's tree as the app reads it, with the players who have advanced so far. */
export function treeRecord(tree: Tree, winners: Winners = new Map()) {
  const { tournament, rounds, matches } = tree
  const nameOf = (side_id?: string) => tournament.competitors.find(({ id }) => id === side_id)?.name
  return {
    bracket_rounds: rounds.map(({ round_id, number, name }) => ({
      bracket_round_id: round_id,
      round_number: number,
      round_name: name,
    })),
    round_events: matches.map(match => {
      // Undefined until the previous matches are decided. The app then shows the
      // player's own picks in these places.
      const [home, away] = sidesOf(match, winners)
      return {
        round_event_id: match.match_id,
        bracket_round_id: match.round.round_id,
        event_number: match.number,
        event_name: `${match.round.name}, game ${placeIn(match, matches)}`,
        home_side_id: home,
        away_side_id: away,
        home_side_name: nameOf(home),
        away_side_name: nameOf(away),
        home_seed: home && seedOf(tree, home),
        away_seed: away && seedOf(tree, away),
        home_placeholder: match.feeders?.[0].match_id,
        away_placeholder: match.feeders?.[1].match_id,
        winning_side_id: winners.get(match.match_id),
        no_pick: false,
      }
    }),
  }
}

/** Returns the match's number within its round, from 1. */
function placeIn({ round, match_id }: Match, matches: Match[]): number {
  return (
    matches.filter(match => match.round === round).findIndex(match => match.match_id === match_id) +
    1
  )
}
