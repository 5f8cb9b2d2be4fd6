import { formatOdds } from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'

/** "up to 55¢". American odds have no "up": a worse price may be a smaller number. */
export function ceilingWords(ceiling: number, format: OddsFormat): string {
  return `${format === 'american' ? 'no worse than' : 'up to'} ${formatOdds(ceiling, format)}`
}

/** A fraction of a dollar as the settings name it: "2%", "2.5%". */
export function collarText(collar: number): string {
  return `${Math.round(collar * 1_000) / 10}%`
}
