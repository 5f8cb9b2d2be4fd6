import { centsOf, HIGHEST_CENTS, LOWEST_CENTS } from '@quorvex/exchange/money'
import type { OddsFormat } from '@quorvex/frame/player'
import { americanToPrice, formatAmerican, priceToAmerican } from './odds'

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

const LONGEST_ODDS = priceToAmerican(LOWEST_CENTS / 100)

const WHOLE_CENTS = { allowNegative: false, allowDecimal: false, maxLength: 2 }

const INPUT_SPECS: Record<OddsFormat, OddsInputSpec> = {
  american: {
    unit: '',
    placeholder: '−150',
    error: `Enter odds between −${LONGEST_ODDS} and +${LONGEST_ODDS}.`,
    keyboard: 'numbers-and-punctuation',
    keypad: { allowNegative: true, allowDecimal: false, maxLength: 4 },
  },
  percent: {
    unit: '%',
    placeholder: '53',
    error: `Enter a probability between ${LOWEST_CENTS}% and ${HIGHEST_CENTS}%.`,
    keyboard: 'number-pad',
    keypad: WHOLE_CENTS,
  },
  cents: {
    unit: '¢',
    placeholder: '53',
    error: `Price must be between ${LOWEST_CENTS}¢ and ${HIGHEST_CENTS}¢.`,
    keyboard: 'number-pad',
    keypad: WHOLE_CENTS,
  },
}

export function oddsInputSpec(format: OddsFormat): OddsInputSpec {
  return INPUT_SPECS[format]
}

/** Whole cents, or NaN for a text that is no number of the format. The range is the caller's to check. */
export function parseOddsToCents(typed: string | undefined, format: OddsFormat): number {
  // Keyboards and pasted texts bring minus signs and dashes of all lengths.
  const number = Number.parseInt((typed ?? '').replace(/[−–—]/g, '-'), 10)
  if (format !== 'american') return number
  // There are no odds between −100 and +100.
  return Math.abs(number) >= 100 ? centsOf(americanToPrice(number)) : Number.NaN
}

/** The text that stands for a price in its field. */
export function centsToOddsInput(cents: number | undefined, format: OddsFormat): string {
  if (!cents || cents < 0) return ''
  return format === 'american' ? formatAmerican(priceToAmerican(cents / 100)) : String(cents)
}
