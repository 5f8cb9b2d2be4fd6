import type { Id, MarketType } from '@quorvex/api'
import { useEngagementLeaderboard } from '@quorvex/exchange/engagements'
import { usePlayerNames } from '@quorvex/frame/player'
import type { EntryHeader } from '../play/playProps'
import { formatStandings, toEntryHeader } from './standings'

/** Loads the standings. `headerOf` returns the figures shown at the top of an entrant's sheet. */
export function useStandings(engagementKey: string, marketType?: MarketType, enabled = true) {
  const page = useEngagementLeaderboard(engagementKey, enabled)
  const { rows = [], my_row: own } = page.data ?? {}
  const all = [...rows, own]
  const { identity } = usePlayerNames(all.map(row => row?.player_id))
  const standings = formatStandings(page.data ?? {}, marketType, identity)

  const headerOf = (playerId: Id): EntryHeader | undefined => {
    const row = all.find(row => row?.player_id === playerId)
    const entry = [...standings.rows, standings.myRow].find(
      entry => entry?.id === String(row?.entry_id),
    )
    return entry && toEntryHeader(entry, standings)
  }
  /** Returns the player who owns an entry, or undefined if they hide their name. */
  const entrantOf = (entryId: string) =>
    all.find(row => row && String(row.entry_id) === entryId)?.player_id
  return { page, standings, headerOf, entrantOf }
}
