import { BOXES, type Box, STATE_NAMES } from './states'

/** States whose law keeps real money out. */
const BLOCKED = new Set(['HI', 'ID', 'MT', 'NV', 'UT', 'WA'])

/** A border town may lie just beside its state's box. */
const BESIDE_DEGREES = 0.15

/** Whether real money may be spent at a position, and the sentence that says why not. */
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
  const inside = BOXES.find(box => distance(box, latitude, longitude) === 0)
  const beside = BOXES.find(box => distance(box, latitude, longitude) <= BESIDE_DEGREES)
  return (inside ?? beside)?.[0]
}

/** In degrees, from the nearest side; 0 inside the box. */
function distance([, south, west, north, east]: Box, latitude: number, longitude: number) {
  const northward = Math.max(south - latitude, 0, latitude - north)
  const eastward = Math.max(west - longitude, 0, longitude - east)
  return Math.max(northward, eastward)
}
