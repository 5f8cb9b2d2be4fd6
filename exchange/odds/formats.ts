import { centsOf, HIGHEST_CENTS, LOWEST_CENTS } from '@quorvex/exchange/money'
import type { OddsFormat } from '@quorvex/frame/player'
import { americanToPrice, formatAmerican, priceToAmerican } from './american'

/** What a price field needs to know to take prices in one format. */
type OddsInputSpec = {
  /** Stands after the field. */
  unit: string
  placeholder: string
  /** Stands under a text that is no valid price. */
  error: string
  keyboard: 'numbers-and-punctuation' | 'number-pad'
  /** For the keypad on the screen; its `maxLength` doesn't count a minus sign. */
  keypad: { allowNegative: boolean; allowDecimal: boolean; maxLength: number }
}

/** Everything that one way to read prices changes. */
type FormatFacts = {
  label: string
  /** Where the three stand side by side. */
  shortLabel: string
  example: string
  detail: string
  /** Takes a fraction of a dollar. */
  show: (price: number) => string
  /** Shows what the service quotes as American odds. */
  showAmerican: (odds: number) => string
  input: OddsInputSpec
  /** The whole cents that a typed number stands for, or NaN. */
  toCents: (typed: number) => number
  /** The text that stands for whole cents in a price field. */
  toInput: (cents: number) => string
  /** Every price that can be written is a whole number of cents. */
  isInCents: boolean
  /** Stands in front of the highest price that a buy may pay. */
  atMost: string
}

const LONGEST_ODDS = priceToAmerican(LOWEST_CENTS / 100)

const WHOLE_CENTS = {
  toCents: (typed: number) => typed,
  toInput: String,
  isInCents: true,
  atMost: 'up to',
}

const CENTS_FIELD = {
  placeholder: '53',
  keyboard: 'number-pad',
  keypad: { allowNegative: false, allowDecimal: false, maxLength: 2 },
} as const

export const FORMATS: Record<OddsFormat, FormatFacts> = {
  cents: {
    label: 'Cents',
    shortLabel: 'Cents',
    example: '53¢',
    detail: 'What a share costs out of a dollar, the way prediction markets quote it.',
    show: inCents,
    showAmerican: odds => inCents(americanToPrice(odds)),
    input: {
      ...CENTS_FIELD,
      unit: '¢',
      error: `Price must be between ${LOWEST_CENTS}¢ and ${HIGHEST_CENTS}¢.`,
    },
    ...WHOLE_CENTS,
  },
  american: {
    label: 'American odds',
    shortLabel: 'American',
    example: '−113',
    detail: 'The sportsbook convention: what you risk to win 100, or win on 100.',
    show: price => formatAmerican(priceToAmerican(price)),
    // Not by way of a price, which would round the odds anew.
    showAmerican: formatAmerican,
    input: {
      unit: '',
      placeholder: '−150',
      error: `Enter odds between −${LONGEST_ODDS} and +${LONGEST_ODDS}.`,
      keyboard: 'numbers-and-punctuation',
      keypad: { allowNegative: true, allowDecimal: false, maxLength: 4 },
    },
    // There are no odds between −100 and +100.
    toCents: typed => (Math.abs(typed) >= 100 ? centsOf(americanToPrice(typed)) : Number.NaN),
    toInput: cents => formatAmerican(priceToAmerican(cents / 100)),
    isInCents: false,
    // They have no "up": a worse price may be a smaller number.
    atMost: 'no worse than',
  },
  percent: {
    label: 'Implied probability',
    shortLabel: 'Percent',
    example: '53%',
    detail: 'The chance the price implies, as a percentage.',
    show: inPercent,
    showAmerican: odds => inPercent(americanToPrice(odds)),
    input: {
      ...CENTS_FIELD,
      unit: '%',
      error: `Enter a probability between ${LOWEST_CENTS}% and ${HIGHEST_CENTS}%.`,
    },
    ...WHOLE_CENTS,
  },
}

/** The formats in the order in which a player chooses among them. */
export const ODDS_FORMATS = Object.entries(FORMATS).map(
  ([value, { label, shortLabel, example, detail }]) => ({
    value: value as OddsFormat,
    label,
    shortLabel,
    example,
    detail,
  }),
)

function inCents(price: number): string {
  return `${centsOf(price)}¢`
}

function inPercent(price: number): string {
  return `${centsOf(price)}%`
}
