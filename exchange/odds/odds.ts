import type { OddsFormat } from '@quorvex/frame/player'
import { FORMATS } from './formats'

type Shown = { placeholder?: string }

export function formatOdds(
  price: number | null | undefined,
  format: OddsFormat,
  { placeholder = '—' }: Shown = {},
): string {
  return price && price > 0 ? FORMATS[format].show(price) : placeholder
}

/** Formats American odds, as the service sends them, in the player's odds format. */
export function formatAmericanAs(
  odds: number | null | undefined,
  format: OddsFormat,
  { placeholder = '—' }: Shown = {},
): string {
  return odds ? FORMATS[format].showAmerican(odds) : placeholder
}

/** Describes the highest price that a buy may pay: "up to 55¢". */
export function ceilingWords(ceiling: number, format: OddsFormat): string {
  return `${FORMATS[format].atMost} ${formatOdds(ceiling, format)}`
}
