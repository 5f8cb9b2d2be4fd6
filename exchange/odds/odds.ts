import { boundPrice, centsOf } from '@quorvex/exchange/money'
import type { OddsFormat } from '@quorvex/frame/player'

type Shown = { placeholder?: string }

export const ODDS_FORMATS = [
  {
    value: 'cents',
    label: 'Cents',
    example: '53¢',
    detail: 'What a share costs out of a dollar, the way prediction markets quote it.',
  },
  {
    value: 'american',
    label: 'American odds',
    example: '−113',
    detail: 'The sportsbook convention: what you risk to win 100, or win on 100.',
  },
  {
    value: 'percent',
    label: 'Implied probability',
    example: '53%',
    detail: 'The chance the price implies, as a percentage.',
  },
] as const satisfies { value: OddsFormat; label: string; example: string; detail: string }[]

export function formatOdds(
  price: number | null | undefined,
  format: OddsFormat,
  { placeholder = '—' }: Shown = {},
): string {
  if (!price || price < 0) return placeholder
  if (format === 'american') return formatAmerican(priceToAmerican(price))
  return `${centsOf(price)}${format === 'percent' ? '%' : '¢'}`
}

/** Shows odds that the service quotes as American ones. */
export function formatAmericanAs(
  odds: number | null | undefined,
  format: OddsFormat,
  { placeholder = '—' }: Shown = {},
): string {
  if (!odds) return placeholder
  // Not by way of a price, which would round the odds anew.
  if (format === 'american') return formatAmerican(odds)
  return formatOdds(americanToPrice(odds), format, { placeholder })
}

export function formatAmerican(odds: number): string {
  return odds > 0 ? `+${odds}` : String(odds)
}

/** A price is a fraction of a dollar; American odds are whole numbers. */
export function priceToAmerican(price: number): number {
  const chance = boundPrice(price)
  return chance > 0.5
    ? -Math.round((chance / (1 - chance)) * 100)
    : Math.round(((1 - chance) / chance) * 100)
}

export function americanToPrice(odds: number): number {
  if (odds === 0) return 0
  return odds > 0 ? 100 / (odds + 100) : -odds / (-odds + 100)
}
