import type { OddsFormat } from '@quorvex/frame/player'
import { FORMATS } from './formats'

type FormatOptions = { placeholder?: string }

export function formatOdds(
  price: number | null | undefined,
  format: OddsFormat,
  { placeholder = '—' }: FormatOptions = {},
): string {
  return price && price > 0 ? FORMATS[format].formatPrice(price) : placeholder
}

/** Formats American odds, as the service sends them, in the player's odds format. */
export function formatAmericanAs(
  odds: number | null | undefined,
  format: OddsFormat,
  { placeholder = '—' }: FormatOptions = {},
): string {
  return odds ? FORMATS[format].formatAmericanOdds(odds) : placeholder
}

/** Describes the highest price that a buy may pay: "up to 55¢". */
export function formatMaxPrice(ceiling: number, format: OddsFormat): string {
  return `${FORMATS[format].maxPricePrefix} ${formatOdds(ceiling, format)}`
}
