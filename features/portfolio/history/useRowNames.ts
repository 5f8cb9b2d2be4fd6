import {
  gameKey,
  gameTitleFrom,
  type SettledRow,
  useEventsForPortfolio,
} from '@quorvex/exchange/holdings'
import { usePlayerNames } from '@quorvex/frame/player'

export type RowNames = {
  contest: string
  /** In head-to-heads only. */
  opponents: string[]
}

export type NamesOf = (row: SettledRow) => RowNames

/** The contest and the opponents of each row, looked up for all of them at once. */
export function useRowNames(rows: SettledRow[]): NamesOf {
  const events = useEventsForPortfolio(rows.map(({ entry }) => entry))
  const { byId } = usePlayerNames(rows.flatMap(({ opponentIds }) => opponentIds))
  return ({ entry, opponentIds }) => ({
    contest: entry.parlay
      ? `${entry.parlay.legs} legs`
      : gameTitleFrom(events.get(gameKey(entry) ?? ''), entry.event_id),
    opponents: opponentIds.map(id => byId.get(id)?.name ?? 'another player'),
  })
}
