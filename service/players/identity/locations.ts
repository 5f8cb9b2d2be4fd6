import { BOXES, type Box, STATE_NAMES } from './states'

/** States where trading with real money is illegal. */
const BLOCKED = new Set(['HI', 'ID', 'MT', 'NV', 'UT', 'WA'])

/** The boxes of the states are rough, so a town near the border can lie this far outside its state's box. */
const BORDER_TOLERANCE_DEGREES = 0.15

/** Returns whether real money may be spent at a position, and if not, the reason as a sentence for the player. */
export function locationVerdict(latitude: number, longitude: number) {
  const state_code = stateAt(latitude, longitude)
  if (!state_code) {
    return verdict(false, 'Real-money trading is only available in the United States.')
  }
  const state_name = STATE_NAMES[state_code]
  const state = { state_code, state_name }
  if (BLOCKED.has(state_code)) {
    return { ...verdict(false, `Real-money trading isn’t available in ${state_name}.`), ...state }
  }
  return { ...verdict(true), ...state }
}

export function legalStates() {
  return Object.entries(STATE_NAMES)
    .filter(([state_code]) => !BLOCKED.has(state_code))
    .map(([state_code, state_name]) => ({ state_code, state_name }))
}

function verdict(allowed: boolean, reason?: string) {
  return { allowed, legal_ind: allowed, decision: allowed ? 'allowed' : 'blocked', reason }
}

function stateAt(latitude: number, longitude: number): string | undefined {
  const inside = BOXES.find(box => distanceInDegrees(box, latitude, longitude) === 0)
  const nearby = BOXES.find(
    box => distanceInDegrees(box, latitude, longitude) <= BORDER_TOLERANCE_DEGREES,
  )
  return (inside ?? nearby)?.[0]
}

/** Returns the distance to the nearest side of the box in degrees, or 0 inside it. */
function distanceInDegrees([, south, west, north, east]: Box, latitude: number, longitude: number) {
  const northward = Math.max(south - latitude, 0, latitude - north)
  const eastward = Math.max(west - longitude, 0, longitude - east)
  return Math.max(northward, eastward)
}
