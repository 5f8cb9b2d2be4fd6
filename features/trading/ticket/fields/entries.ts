import { boundCents, typedAmount } from '@quorvex/exchange/money'
import { centsToOddsInput, parseOddsToCents } from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'

/** What the player types on the ticket stays text; these read it and step it. */

const EVEN_MONEY = 50

/** 0 while nothing is entered. */
export function amountOf(text: string): number {
  return typedAmount(text) || 0
}

/** An amount has no parts of a cent, nor has a number of contracts more than two decimals. */
export function isAmountText(text: string): boolean {
  return /^\d*\.?\d{0,2}$/.test(text)
}

export function stepAmount(text: string, step: number): string {
  const amount = Math.max(0, Math.round(amountOf(text) + step))
  return amount > 0 ? String(amount) : ''
}

/** "1250.5" reads "1,250.5". */
export function groupAmount(text: string): string {
  return text.replace(/^\d+/, digits => digits.replace(/\B(?=(\d{3})+$)/g, ','))
}

/** Long amounts still fit between the steppers. */
export function amountFontSize(shown: string): number {
  if (shown.length <= 5) return 34
  if (shown.length <= 7) return 30
  if (shown.length <= 9) return 26
  return shown.length <= 12 ? 22 : 18
}

export function stepPrice(text: string, step: number, format: OddsFormat): string {
  const cents = parseOddsToCents(text, format)
  const next = (Number.isNaN(cents) ? EVEN_MONEY : cents) + step
  return centsToOddsInput(boundCents(next), format)
}

/** The price a ticket starts from, as its field holds it. */
export function startingPrice(cents: number, format: OddsFormat): string {
  return centsToOddsInput(cents > 0 ? cents : EVEN_MONEY, format)
}

/** A total can't be negative; a spread takes points from one side. */
export function isTotal(side: string): boolean {
  return side === 'over' || side === 'under'
}

/** Nothing unless the text is a line: they move in halves. */
export function lineOf(text: string): number | undefined {
  const line = Number.parseFloat(text)
  return Number.isInteger(line * 2) ? line : undefined
}

export function stepLine(text: string, steps: number, side: string): string {
  const halves = Math.round((Number.parseFloat(text) || 0) * 2) + steps
  return String((isTotal(side) ? Math.max(0, halves) : halves) / 2)
}
