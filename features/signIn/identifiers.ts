import { limitDigits } from '@quorvex/ui'

/** Players sign in with an identifier: a phone number, an e-mail address or a username. */

const PHONE_DIGITS = 10

export function rawPhone(text: string): string {
  return text.replace(/\D/g, '')
}

/** Formats a phone number while it is typed: "(555) 123-4567". The country code isn't part of it. */
export function formatPhone(text: string, caret?: number): string {
  const digits = limitDigits(text, PHONE_DIGITS, caret)
  const [area, exchange, line] = [digits.slice(0, 3), digits.slice(3, 6), digits.slice(6)]
  if (!exchange) return area
  return `(${area}) ${exchange}${line && `-${line}`}`
}

export function isValidPhone(text: string): boolean {
  return rawPhone(text).length === PHONE_DIGITS
}

export function identifierAttribute(text: string): 'email' | 'phone' | 'username' {
  const identifier = text.trim()
  if (identifier.includes('@')) return 'email'
  return /^\+?[\d\s().-]{10,}$/.test(identifier) ? 'phone' : 'username'
}

/** How a password reset code can be sent: not at all to a username. */
export function resetChannel(text: string): 'email' | 'phone' | undefined {
  const attribute = identifierAttribute(text)
  return attribute === 'username' ? undefined : attribute
}

/** Converts the identifier to the format that the service expects. */
export function identifierValue(text: string): string {
  return identifierAttribute(text) === 'phone' ? rawPhone(text) : text.trim()
}
