/** Leads through the location check. Draws nothing until it is built. */
export function LocationPrimer(_sheet: { visible: boolean; onClose: () => void }) {
  return null
}
