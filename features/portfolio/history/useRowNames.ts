import {
  gameKey,
  gameTitleFrom,
  type SettledRow,
  useEventsForPortfolio,
} from '@quorvex/exchange/holdings'
import { usePlayerNames } from '@quorvex/frame/player'

export type RowNames = {
  contest: string
  /** Only for head-to-heads. */
  opponent?: string
}

export type NamesOf = (row: SettledRow) => RowNames

/** Returns a function that names a row's contest and opponent. The names of all rows are loaded together. */
export function useRowNames(rows: SettledRow[]): NamesOf {
  const events = useEventsForPortfolio(rows.map(({ entry }) => entry))
  const { byId } = usePlayerNames(rows.map(({ opponentId }) => opponentId))
  return ({ entry, opponentId }) => ({
    contest: entry.parlay
      ? `${entry.parlay.legs} legs`
      : gameTitleFrom(events.get(gameKey(entry) ?? ''), entry.event_id),
    opponent: opponentId && (byId.get(opponentId)?.name ?? 'another player'),
  })
}
