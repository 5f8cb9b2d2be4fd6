import type { BoardCell } from '@quorvex/exchange/games'
import type { GameHoldings, HoldingTotals } from '@quorvex/exchange/holdings'

/**
 * Adds up the player's positions and open orders on these outcomes. At another line, the same side is a
 * different outcome.
 */
export function sumHoldings(
  outcomes: BoardCell[],
  byHash: GameHoldings['byHash'],
): HoldingTotals | undefined {
  return addHoldings(outcomes.flatMap(({ orderContextHash }) => byHash[orderContextHash] ?? []))
}

/** Returns undefined, not zeros, if the player has nothing here. */
function addHoldings([first, ...others]: HoldingTotals[]): HoldingTotals | undefined {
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
