import { clampCents, parseAmount } from '@quorvex/exchange/money'
import { centsToOddsInput, parseOddsToCents } from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'

/** The ticket stores values as typed text. These functions parse, format and step that text. */

const EVEN_MONEY = 50

/** Returns 0 if the text contains no amount. */
export function amountOrZero(text: string): number {
  return parseAmount(text) || 0
}

/** Whether the text can be an amount. Dollars and contracts both have at most two decimals. */
export function isAmountInput(text: string): boolean {
  return /^\d*\.?\d{0,2}$/.test(text)
}

export function stepAmount(text: string, step: number): string {
  const amount = Math.max(0, Math.round(amountOrZero(text) + step))
  return amount > 0 ? String(amount) : ''
}

/** Adds thousands separators: "1250.5" becomes "1,250.5". */
export function groupAmount(text: string): string {
  return text.replace(/^\d+/, digits => digits.replace(/\B(?=(\d{3})+$)/g, ','))
}

/** Reduces the font size of long amounts, so that they fit between the "−" and "+" buttons. */
export function amountFontSize(shown: string): number {
  if (shown.length <= 5) return 34
  if (shown.length <= 7) return 30
  if (shown.length <= 9) return 26
  return shown.length <= 12 ? 22 : 18
}

export function stepPrice(text: string, step: number, format: OddsFormat): string {
  const cents = parseOddsToCents(text, format)
  const next = (Number.isNaN(cents) ? EVEN_MONEY : cents) + step
  return centsToOddsInput(clampCents(next), format)
}

/** Returns the initial price of a ticket, as text for the price field. */
export function initialPriceText(cents: number, format: OddsFormat): string {
  return centsToOddsInput(cents > 0 ? cents : EVEN_MONEY, format)
}

/** Whether the bet is on a total, whose line can't be negative. The line of a point spread can. */
export function isTotalSide(side: string): boolean {
  return side === 'over' || side === 'under'
}

/** Returns undefined if the text isn't a valid line. Lines are multiples of 0.5. */
export function parseLine(text: string): number | undefined {
  const line = Number.parseFloat(text)
  return Number.isInteger(line * 2) ? line : undefined
}

export function stepLine(text: string, steps: number, side: string): string {
  const halves = Math.round((Number.parseFloat(text) || 0) * 2) + steps
  return String((isTotalSide(side) ? Math.max(0, halves) : halves) / 2)
}
