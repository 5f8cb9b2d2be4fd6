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

/** Shows odds that the service quotes as American ones. */
export function formatAmericanAs(
  odds: number | null | undefined,
  format: OddsFormat,
  { placeholder = '—' }: Shown = {},
): string {
  return odds ? FORMATS[format].showAmerican(odds) : placeholder
}

/** "up to 55¢": what a buy pays at the most. */
export function ceilingWords(ceiling: number, format: OddsFormat): string {
  return `${FORMATS[format].atMost} ${formatOdds(ceiling, format)}`
}
