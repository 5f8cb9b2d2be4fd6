/** What the shell hosts of the bet slip. Each draws nothing until it is built. */

export function SlipBar() {
  return null
}

export function SlipOverlay() {
  return null
}

export function SlipRail() {
  return null
}

export function useSlipIsOpen(): boolean {
  return false
}
