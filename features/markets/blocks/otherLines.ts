import type { OrderContextHash } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { groupBy, type HoldingTotals } from '@quorvex/exchange/holdings'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'

/**
 * What the player has at other lines of a market, by line: a total of 218.5 stays theirs when the market
 * moves on to 219.5.
 */
export function heldAtOtherLines(
  outcomes: BoardCell[],
  byHash: Record<OrderContextHash, HoldingTotals>,
): [line: string, holdings: HoldingTotals[]][] {
  const shown = outcomes.map(({ orderContextHash }) => orderContextHash)
  const subjects = shown.map(subjectOf)
  const others = Object.entries(byHash).filter(
    ([hash]) => !shown.includes(hash) && subjects.includes(subjectOf(hash)),
  )
  return groupBy(others, ([hash]) => readOutcomeKey(hash).line.replace('-', '')).map(
    ([line, entries]) => [line, entries.map(([, holding]) => holding)],
  )
}

/** What the market is about, whatever its line. */
function subjectOf(hash: OrderContextHash): string {
  const { marketId, sideType, sideId } = readOutcomeKey(hash)
  return [marketId, sideType, sideId].join()
}
