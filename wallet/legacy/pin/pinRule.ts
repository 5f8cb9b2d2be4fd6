const MIN_PIN_LENGTH = 3

/** Only the length matters here. The current wallet has its own rule. */
export function isLongEnough(pin: string): boolean {
  return pin.length >= MIN_PIN_LENGTH
}
