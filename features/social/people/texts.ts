import type { FollowSuggestion } from '@quorvex/api'

export const MAX_NAMED = 3

/** Lists everybody by name if they are few and all names are known. Otherwise only gives their number. */
export function actorsText(total: number, names: string[]): string {
  if (total > MAX_NAMED || names.length < total) {
    return `${total} ${total === 1 ? 'person' : 'people'} you follow`
  }
  const last = names.at(-1) ?? ''
  return names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${last}` : last
}

/** Describes a player's activity: "3 trades across 2 games this week". */
export function activityText({
  recent_actions = 0,
  games = 0,
}: Omit<FollowSuggestion, 'player_id'>) {
  const trades = `${recent_actions} ${recent_actions === 1 ? 'trade' : 'trades'}`
  const across = games > 0 ? ` across ${games} ${games === 1 ? 'game' : 'games'}` : ''
  return `${trades}${across} this week`
}

type Fraction = number | null | undefined

/** Formats a fraction such as 0.5 as "50.0%". */
export function percentText(fraction: Fraction): string {
  return typeof fraction === 'number' ? `${(100 * fraction).toFixed(1)}%` : '—'
}

/** Formats a return with its sign, such as "+12.5%". */
export function returnText(fraction: Fraction): string {
  return `${typeof fraction === 'number' && fraction >= 0 ? '+' : ''}${percentText(fraction)}`
}
