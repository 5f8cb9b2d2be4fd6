import type { OddsFormat } from '@quorvex/frame/player'
import { FORMATS } from './formats'

export function oddsInputSpec(format: OddsFormat) {
  return FORMATS[format].input
}

/** Whole cents, or NaN for a text that is no number of the format. The range is the caller's to check. */
export function parseOddsToCents(typed: string | undefined, format: OddsFormat): number {
  // Keyboards and pasted texts bring minus signs and dashes of all lengths.
  const number = Number.parseInt((typed ?? '').replace(/[−–—]/g, '-'), 10)
  return FORMATS[format].toCents(number)
}

/** The text that stands for a price in its field. */
export function centsToOddsInput(cents: number | undefined, format: OddsFormat): string {
  return cents && cents > 0 ? FORMATS[format].toInput(cents) : ''
}

/** Whether whoever types a price in this format sees the cents that it comes to. */
export function isTypedInCents(format: OddsFormat): boolean {
  return FORMATS[format].isInCents
}
