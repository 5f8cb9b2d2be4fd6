/*
 * Fills the world with bracket contests at different stages. The first uses a tournament that
 * already exists and is skipped when there is none, while the other two each create their own
 * inside a stretch of past time. There the order matters: brackets are saved, the clock passes the
 * start, rounds are played, and only then is the contest graded. Both paths share one helper that
 * derives each player's picks from the seeding.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement, SeedOptions } from '../core/engagement'
import { grade } from '../core/stages'
import { runInPast } from '../core/staging'
import { newTournament } from '../tournament/newTournament'
import { contestTournaments, seedOf, sidesOf } from '../tournament/tree'
import { playRound } from '../tournament/winners'
import { ownBrackets, savePicks } from './brackets'
import { bracketContestOf } from './play'

const HOUR = 3_600_000

/** Creates a contest whose brackets can be filled in, one in progress and one that is over. */
export function seed(world: World, { player_id, others, createContest }: SeedOptions) {
  // When there are no others, the player organises these contests and friends is empty.
  const [organiser = player_id, ...friends] = others
  const next = contestTournaments(world)[0]
  if (next) {
    const { contest_id: bracket_id, title } = next
    const given = { bracket_id, title: `${title} bracket`, max_brackets_per_player: 3, buy_in: 10 }
    const players = friends.slice(0, 11)
    fillInBrackets(
      createContest({ organiser, players, given: { ...given, scheduled_datetime: undefined } }),
      players,
    )
  }

  const players = [player_id, ...friends.slice(5, 12)]
  for (const [title, rounds] of [
    ['Invitational Eight', 1],
    ['Spring Eight', 3],
  ] as const) {
    runInPast(world, 48, () => {
      const given = { title, bracket_id: newTournament(world), buy_in: 20 }
      const engagement = createContest({ organiser, players, given })
      // Picks go in before the start. The 30 hours that follow pass the 24-hour mark and still fit
      // within the 48.
      fillInBrackets(engagement, players)
      // The tournament starts one day after its creation, so move the clock past that.
      world.clock.advance(30 * HOUR)
      const { tree, winners } = bracketContestOf(engagement)
      for (let round = 0; round < rounds; round++) playRound(tree, winners)
      grade(world, engagement)
    })
  }
}

/** Fills in a bracket for each player: the favourite wins each match, except for one. */
function fillInBrackets(engagement: Engagement, players: string[]) {
  const { tree } = bracketContestOf(engagement)
  players.forEach((player_id, index) => {
    const picks = new Map<string, string>()
    for (const match of tree.matches) {
      const sides = sidesOf(match, picks)
        .flatMap(id => id ?? [])
        .sort((a, b) => seedOf(tree, a) - seedOf(tree, b))
      // Index 0 picks the underdog in match 1, index 1 in match 2, and so on. With seven matches,
      // index 7 wraps round to match 1.
      const side = sides[match.number === (index % tree.matches.length) + 1 ? 1 : 0]
      // Later matches take their sides from these picks, so the loop relies on earlier rounds
      // coming first.
      if (side) picks.set(match.match_id, side)
    }
    const [bracket] = ownBrackets(engagement, player_id)
    const picked = [...picks].map(([round_event_id, pick_side_id]) => ({
      round_event_id,
      pick_side_id,
    }))
    if (bracket) savePicks(engagement, bracket, picked)
  })
}
