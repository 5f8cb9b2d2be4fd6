/** How a player reads prices. */
export type OddsFormat = 'cents' | 'american' | 'percent'

/** Whatever the service holds for a player: an unknown format reads as cents. */
export function normalizeOddsFormat(format: unknown): OddsFormat {
  return format === 'american' || format === 'percent' ? format : 'cents'
}
