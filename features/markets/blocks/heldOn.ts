import type { OrderContextHash } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import type { GameHoldings, HoldingTotals } from '@quorvex/exchange/holdings'
import { hashWithLine } from '@quorvex/exchange/outcomes'

/** What the player has on these outcomes: at the lines that they stand at, or also at others. */
export function heldOn(
  outcomes: BoardCell[],
  byHash: GameHoldings['byHash'],
  lines: 'these' | 'all',
): HoldingTotals | undefined {
  const compared = (hash: OrderContextHash) => (lines === 'all' ? hashWithLine(hash, 0) : hash)
  const wanted = outcomes.map(({ orderContextHash }) => compared(orderContextHash))
  const held = Object.entries(byHash).filter(([hash]) => wanted.includes(compared(hash)))
  return sumOf(held.map(([, holding]) => holding))
}

/** Nothing, not zeros, when the player has nothing here. */
function sumOf([first, ...others]: HoldingTotals[]): HoldingTotals | undefined {
  return (
    first &&
    others.reduce(
      (sum, each) => ({
        positions: sum.positions + each.positions,
        position: sum.position + each.position,
        invested: sum.invested + each.invested,
        toWin: sum.toWin + each.toWin,
        openOrders: sum.openOrders + each.openOrders,
        working: sum.working + each.working,
      }),
      first,
    )
  )
}
