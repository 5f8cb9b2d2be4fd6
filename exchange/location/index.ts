/** Whether the player stands where real money may be spent. */

export { locationHelp, settingsFor } from './help'
export { inTime } from './inTime'
export { LocationPill } from './LocationPill'
export { LocationPrimer } from './LocationPrimer'
export { lawfulPosition } from './lawfulPosition'
export { type LocationState, useLocationStore } from './useLocationStore'
export { useQuietLocationCheck } from './useQuietLocationCheck'
