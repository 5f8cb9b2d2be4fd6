/*
 * Turns two named test moves into calls that record match winners, where `playOf` supplies the
 * engagement's tree and winners, and any result has to end up in that `winners` object because
 * return values are ignored.
 */
import { fields, Id, validatorFor } from '@quorvex/service/http'
import type { ContestKind, Engagement } from '../core/engagement'
import type { Tree } from './tree'
import { playRound, setWinner, type Winners } from './winners'

const readResult = validatorFor(fields({ round_event_id: Id, winning_side_id: Id }))

/** For tests: "score" sets the winner of one match, and "play_round" plays a whole round. */
export function tournamentMoves(
  playOf: (engagement: Engagement) => { tree: Tree; winners: Winners },
): NonNullable<ContestKind['moves']> {
  return {
    score: (_world, engagement, given) => {
      const { tree, winners } = playOf(engagement)
      const { round_event_id, winning_side_id } = readResult(given)
      setWinner(tree, winners, round_event_id, winning_side_id)
    },
    play_round: (_world, engagement, { winners: upsets }) => {
      const { tree, winners } = playOf(engagement)
      // Without a list of upsets the round is played with none. Entries become strings, so 12 is
      // passed on as "12".
      playRound(tree, winners, Array.isArray(upsets) ? upsets.map(String) : [])
    },
  }
}
