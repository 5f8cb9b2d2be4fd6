import { Count, fields, Id, Optional, readerOf } from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import type { Given } from '../core/given'
import { playState } from '../core/playState'
import { type Round, type Tree, treeOf } from '../tournament/tree'
import type { Winners } from '../tournament/winners'

export type BracketPlay = {
  tree: Tree
  winners: Winners
  mostPerPlayer: number
  brackets: Bracket[]
}

/** One filled-in tree. A player may have several, each at the price of an entry. */
export type Bracket = {
  entry_id: string
  player_id: string
  name?: string
  /** The side picked to win each match. */
  picks: Map<string, string>
}

/** A first-round win of the lower seed counts this many times as much. */
export const UPSET = 2

export const { of: playOf, set: setPlay } = playState<BracketPlay>()

/** Each round is worth as much as all that went before it: 1, 2, 4, 8. */
export function pointsOf({ number }: Round): number {
  return 2 ** (number - 1)
}

const readBracket = readerOf(
  fields({
    bracket_id: Id,
    max_brackets: Optional(Count),
    max_brackets_per_player: Optional(Count),
  }),
)

export function create(world: World, engagement: Engagement, given: Given) {
  const { bracket_id, max_brackets, max_brackets_per_player } = readBracket(given)
  const tree = treeOf(world, bracket_id)
  engagement.capacity = max_brackets || undefined
  setPlay(engagement, {
    tree,
    winners: new Map(),
    mostPerPlayer: max_brackets_per_player || 1,
    brackets: [],
  })
}
