import { id } from '@quorvex/service/http'
import type { Kind } from '../core/kind'
import type { Engagement } from '../core/state'
import type { Tree } from './tree'
import { markWinner, playRound, type Winners } from './winners'

/** For tests: names the winner of one match, or plays a whole round. */
export function tournamentMoves(
  playOf: (engagement: Engagement) => { tree: Tree; winners: Winners },
): NonNullable<Kind['moves']> {
  return {
    score: (_world, engagement, input) => {
      const { tree, winners } = playOf(engagement)
      markWinner(tree, winners, id(input, 'round_event_id'), id(input, 'winning_side_id'))
    },
    play_round: (_world, engagement, { winners: upsets }) => {
      const { tree, winners } = playOf(engagement)
      playRound(tree, winners, Array.isArray(upsets) ? upsets.map(String) : [])
    },
  }
}
