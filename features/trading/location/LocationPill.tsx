/** Shows where the player may trade. Draws nothing until it is built. */
export function LocationPill() {
  return null
}
