/*
 * Holds the one list of contest kinds and looks a kind up by its type string; an unknown type is
 * refused with a 400, so callers never get undefined.
 */
import { Refusal } from '@quorvex/service/world'
import { bracket } from './bracket'
import { calcutta } from './calcutta'
import { competition } from './competition'
import type { ContestKind } from './core/engagement'
import { flash } from './flash'
import { poll } from './poll'
import { squares } from './squares'

export const KINDS: ContestKind[] = [competition, squares, bracket, calcutta, poll, flash]

export function parseKind(type: string): ContestKind {
  const kind = KINDS.find(each => each.type === type)
  if (!kind) throw new Refusal(400, `There are no contests of the type “${type}”.`)
  return kind
}
