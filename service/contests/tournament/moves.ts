import { fields, Id, readerOf } from '@quorvex/service/http'
import type { Engagement, Kind } from '../core/engagement'
import type { Tree } from './tree'
import { markWinner, playRound, type Winners } from './winners'

const readResult = readerOf(fields({ round_event_id: Id, winning_side_id: Id }))

/** For tests: "score" sets the winner of one match, and "play_round" plays a whole round. */
export function tournamentMoves(
  playOf: (engagement: Engagement) => { tree: Tree; winners: Winners },
): NonNullable<Kind['moves']> {
  return {
    score: (_world, engagement, given) => {
      const { tree, winners } = playOf(engagement)
      const { round_event_id, winning_side_id } = readResult(given)
      markWinner(tree, winners, round_event_id, winning_side_id)
    },
    play_round: (_world, engagement, { winners: upsets }) => {
      const { tree, winners } = playOf(engagement)
      playRound(tree, winners, Array.isArray(upsets) ? upsets.map(String) : [])
    },
  }
}
