import { Count, fields, Id, Optional, validatorFor } from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import type { ContestFields } from '../core/contestFields'
import { defineContestState } from '../core/defineContestState'
import type { Engagement } from '../core/engagement'
import { type Round, type Tree, treeOf } from '../tournament/tree'
import type { Winners } from '../tournament/winners'

export type BracketContest = {
  tree: Tree
  winners: Winners
  maxPerPlayer: number
  brackets: Bracket[]
}

/** A player's predictions for the whole tournament. Players can have several brackets, and pay for each. */
export type Bracket = {
  entry_id: string
  player_id: string
  name?: string
  /** The id of the side picked to win, keyed by match id. */
  picks: Map<string, string>
}

/** A correct pick of the lower-ranked side in the first round gets this many times the points. */
export const UPSET_MULTIPLIER = 2

export const { of: bracketContestOf, set: setBracketContest } = defineContestState<BracketContest>()

/** Returns the points for a correct pick. They double with each round: 1, 2, 4, 8. */
export function pointsOf({ number }: Round): number {
  return 2 ** (number - 1)
}

const readBracket = validatorFor(
  fields({
    bracket_id: Id,
    max_brackets: Optional(Count),
    max_brackets_per_player: Optional(Count),
  }),
)

export function create(world: World, engagement: Engagement, given: ContestFields) {
  const { bracket_id, max_brackets, max_brackets_per_player } = readBracket(given)
  const tree = treeOf(world, bracket_id)
  engagement.capacity = max_brackets || undefined
  setBracketContest(engagement, {
    tree,
    winners: new Map(),
    maxPerPlayer: max_brackets_per_player || 1,
    brackets: [],
  })
}
