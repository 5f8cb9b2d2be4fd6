const SHORTEST_PIN = 3

/** Any characters will do here; the live wallet has a rule of its own. */
export function isLongEnough(pin: string): boolean {
  return pin.length >= SHORTEST_PIN
}
