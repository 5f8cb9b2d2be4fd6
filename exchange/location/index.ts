/** Checks whether real money may be spent at the player's location. */

export { locationHelp, settingsFor } from './help'
export { inTime } from './inTime'
export { LocationPill } from './LocationPill'
export { LocationPrimer } from './LocationPrimer'
export { lawfulPosition } from './lawfulPosition'
export { type LocationState, useLocationStore } from './useLocationStore'
export { useQuietLocationCheck } from './useQuietLocationCheck'
