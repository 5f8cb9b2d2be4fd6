const SHORTEST_PIN = 3

/** Only the length matters here. The current wallet has its own rule. */
export function isLongEnough(pin: string): boolean {
  return pin.length >= SHORTEST_PIN
}
