import { MAX_PRICE_CENTS, MIN_PRICE_CENTS, priceInCents } from '@quorvex/exchange/money'
import type { OddsFormat } from '@quorvex/frame/player'
import { americanToPrice, formatAmerican, priceToAmerican } from './american'

/** How a price field looks and behaves in one odds format. */
type OddsInputSpec = {
  /** Shown after the field. */
  unit: string
  placeholder: string
  /** Shown below the field when its text isn't a valid price. */
  error: string
  keyboard: 'numbers-and-punctuation' | 'number-pad'
  /** Props of the app's own `Keypad`. `maxLength` doesn't count a minus sign. */
  keypad: { allowNegative: boolean; allowDecimal: boolean; maxLength: number }
}

/** Everything that depends on the odds format. */
type OddsFormatConfig = {
  label: string
  /** For controls that show all three formats side by side. */
  shortLabel: string
  example: string
  detail: string
  /** Formats a price, given as a fraction of a dollar. */
  formatPrice: (price: number) => string
  /** Formats odds that the service sends as American odds. */
  formatAmericanOdds: (odds: number) => string
  input: OddsInputSpec
  /** Converts a typed number to a price in whole cents, or NaN if there is no such price. */
  toCents: (typed: number) => number
  /** Converts a price in whole cents to the text of a price field. */
  toInput: (cents: number) => string
  /** Whether every price that can be typed in this format is a whole number of cents. */
  isWholeCents: boolean
  /** The words before the highest price that a buy may pay, as in "up to 55¢". */
  maxPricePrefix: string
}

const MAX_ODDS = priceToAmerican(MIN_PRICE_CENTS / 100)

const WHOLE_CENTS = {
  toCents: (typed: number) => typed,
  toInput: String,
  isWholeCents: true,
  maxPricePrefix: 'up to',
}

const CENTS_FIELD = {
  placeholder: '53',
  keyboard: 'number-pad',
  keypad: { allowNegative: false, allowDecimal: false, maxLength: 2 },
} as const

export const FORMATS: Record<OddsFormat, OddsFormatConfig> = {
  cents: {
    label: 'Cents',
    shortLabel: 'Cents',
    example: '53¢',
    detail: 'What a share costs out of a dollar, the way prediction markets quote it.',
    formatPrice: formatCents,
    formatAmericanOdds: odds => formatCents(americanToPrice(odds)),
    input: {
      ...CENTS_FIELD,
      unit: '¢',
      error: `Price must be between ${MIN_PRICE_CENTS}¢ and ${MAX_PRICE_CENTS}¢.`,
    },
    ...WHOLE_CENTS,
  },
  american: {
    label: 'American odds',
    shortLabel: 'American',
    example: '−113',
    detail: 'The sportsbook convention: what you risk to win 100, or win on 100.',
    formatPrice: price => formatAmerican(priceToAmerican(price)),
    // Shown as they are: converting to a price and back would turn −100 into +100.
    formatAmericanOdds: formatAmerican,
    input: {
      unit: '',
      placeholder: '−150',
      error: `Enter odds between −${MAX_ODDS} and +${MAX_ODDS}.`,
      keyboard: 'numbers-and-punctuation',
      keypad: { allowNegative: true, allowDecimal: false, maxLength: 4 },
    },
    // American odds between −100 and +100 don't exist.
    toCents: typed => (Math.abs(typed) >= 100 ? priceInCents(americanToPrice(typed)) : Number.NaN),
    toInput: cents => formatAmerican(priceToAmerican(cents / 100)),
    isWholeCents: false,
    // "Up to" would mislead, because American odds fall as the price rises: 40¢ is +150, 60¢ is −150.
    maxPricePrefix: 'no worse than',
  },
  percent: {
    label: 'Implied probability',
    shortLabel: 'Percent',
    example: '53%',
    detail: 'The chance the price implies, as a percentage.',
    formatPrice: formatPercent,
    formatAmericanOdds: odds => formatPercent(americanToPrice(odds)),
    input: {
      ...CENTS_FIELD,
      unit: '%',
      error: `Enter a probability between ${MIN_PRICE_CENTS}% and ${MAX_PRICE_CENTS}%.`,
    },
    ...WHOLE_CENTS,
  },
}

/** The choices of the player's odds format setting, in display order. */
export const ODDS_FORMATS = Object.entries(FORMATS).map(
  ([value, { label, shortLabel, example, detail }]) => ({
    value: value as OddsFormat,
    label,
    shortLabel,
    example,
    detail,
  }),
)

function formatCents(price: number): string {
  return `${priceInCents(price)}¢`
}

function formatPercent(price: number): string {
  return `${priceInCents(price)}%`
}
