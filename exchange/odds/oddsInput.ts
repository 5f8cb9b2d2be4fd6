import type { OddsFormat } from '@quorvex/frame/player'
import { FORMATS } from './formats'

export function oddsInputSpec(format: OddsFormat) {
  return FORMATS[format].input
}

/** Parses a typed price to whole cents, or NaN if it isn't valid in this format. Callers check the range. */
export function parseOddsToCents(typed: string | undefined, format: OddsFormat): number {
  // Keyboards and pasted text use different characters for the minus sign.
  const number = Number.parseInt((typed ?? '').replace(/[−–—]/g, '-'), 10)
  return FORMATS[format].toCents(number)
}

export function centsToOddsInput(cents: number | undefined, format: OddsFormat): string {
  return cents && cents > 0 ? FORMATS[format].toInput(cents) : ''
}

/** Whether prices typed in this format are whole cents. If not, the price field also shows rounded cents. */
export function isWholeCentsFormat(format: OddsFormat): boolean {
  return FORMATS[format].isWholeCents
}
