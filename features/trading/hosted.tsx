/** What the shell hosts of trading. Each draws nothing until it is built. */

export function LocationPill() {
  return null
}

export function LocationPrimer(_sheet: { visible: boolean; onClose: () => void }) {
  return null
}

export function SlipOverlay() {
  return null
}

export function SlipRail() {
  return null
}
