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
  opponent?: string
}

export type NamesOf = (row: SettledRow) => RowNames

/** The contest and the opponent of each row, looked up for all of them at once. */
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
