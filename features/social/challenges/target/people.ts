/*
 * Turns suggestions and directory records, whose fields differ, into one `Person` that the picker
 * can list. Ids become strings, and an empty picture address becomes undefined. The reason is kept
 * for filtering and for the caption.
 */
import type { PlayerRecord, SuggestedPerson } from '@quorvex/api'
import { displayName } from '@quorvex/frame/player'

/** Why a person is suggested. "directory" stands for players whom the viewer doesn't know. */
export type Reason = NonNullable<SuggestedPerson['reason']> | 'directory'

export type Person = { playerId: string; name: string; avatarUrl?: string; reason: Reason }

/**
 * "interacted" has no entry on purpose of the type: `reasonText` gives it the fallback, as it does
 * for a reason that isn't listed here.
 */
const REASON_TEXTS: Partial<Record<Reason, string>> = {
  follow: 'You follow them',
  group: 'In a group with you',
  directory: 'Not connected — from all players',
}

export function reasonText(reason: Reason): string {
  return REASON_TEXTS[reason] ?? 'You have talked to them'
}

export function personOf(suggestion: SuggestedPerson): Person {
  // A suggestion without a reason counts as "interacted", so it is found under "Talked to".
  const { player_id, name, username, avatar_url, reason = 'interacted' } = suggestion
  return {
    playerId: String(player_id),
    name: displayName(player_id, name, username),
    avatarUrl: avatar_url || undefined,
    reason,
  }
}

export function strangerOf(player: PlayerRecord): Person {
  const { player_id, show_name, first_name, last_name, username, profile_pic } = player
  // Dropping empty parts first avoids stray spaces: a last name alone gives "Lee" and not " Lee",
  // and no names give an empty string.
  const fullName = [first_name, last_name].filter(Boolean).join(' ')
  return {
    playerId: String(player_id),
    name: displayName(player_id, show_name, fullName, username),
    avatarUrl: profile_pic || undefined,
    reason: 'directory',
  }
}
