/*
 * Prefers the full name, then the username; empty strings count as missing.
 */
import type { CurrentPlayer } from '@quorvex/api'

export function displayName(player: CurrentPlayer | undefined): string | undefined {
  const fullName = [player?.first_name, player?.last_name].filter(Boolean).join(' ')
  return fullName || player?.username || undefined
}
