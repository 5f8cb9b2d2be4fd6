const CLOCK = /^(\d{1,2})(?:[:.]?(\d\d))?\s*(?:([ap])\.?m\.?)?$/i

/**
 * Converts times such as "10 PM" and "7:00 am" to the service's format, "22:00" and "07:00". Returns anything
 * else unchanged, for the service to refuse.
 */
export function clockTime(typed: string): string {
  const text = typed.trim()
  const [, hour, minutes = '00', amOrPm] = CLOCK.exec(text) ?? []
  if (!hour) return text
  const hours = amOrPm ? (Number(hour) % 12) + (/p/i.test(amOrPm) ? 12 : 0) : Number(hour)
  return `${String(hours).padStart(2, '0')}:${minutes}`
}
