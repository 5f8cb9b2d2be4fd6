import type { OrderContextHash } from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import type { PickBoardContest } from '../pickBoard'
import { hashOf, isClosedForPlay, sidesOf } from '../picks'

/** What a stake wins at American odds, beside the stake itself. */
export function toWin(amount: number, odds: number | undefined): number {
  if (!odds || amount <= 0) return 0
  return toCents(odds > 0 ? (amount * odds) / 100 : (amount * 100) / -odds)
}

/** Why legs that were chosen for a parlay can't be part of it any more. */
export function lostLegs(board: PickBoardContest[], legs: OrderContextHash[]) {
  const reasons = new Map<OrderContextHash, string>()
  for (const leg of legs) {
    const game = board.find(each => sidesOf(each).some(side => hashOf(side) === leg))
    if (!game) reasons.set(leg, 'no longer offered in this contest')
    else if (isClosedForPlay(game, true)) reasons.set(leg, 'its game is over or called off')
  }
  return reasons
}
