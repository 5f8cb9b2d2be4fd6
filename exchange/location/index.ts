/** Checks whether real money may be spent at the player's location. */

export { locationHelp, settingsOpenerFor } from './help'
export { LocationPill } from './LocationPill'
export { LocationPrimer } from './LocationPrimer'
export { requireAllowedPosition } from './requireAllowedPosition'
export { type LocationState, useLocationStore } from './useLocationStore'
export { useQuietLocationCheck } from './useQuietLocationCheck'
export { withTimeout } from './withTimeout'
