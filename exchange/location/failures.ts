export type LocationProblem =
  | 'permission_denied'
  | 'permission_blocked'
  | 'switched_off'
  | 'position_unavailable'
  | 'timeout'
  | 'service_error'

type Explanation = { problem: LocationProblem; reason: string }

const NO_POSITION: Explanation = {
  problem: 'position_unavailable',
  reason: 'Your device couldn’t get a location fix.',
}
const TOO_SLOW: Explanation = {
  problem: 'timeout',
  reason: 'Getting your location took too long.',
}

/** Keyed by the `code` of a browser's `GeolocationPositionError`. */
const BY_CODE = new Map<unknown, Explanation>([
  [1, { problem: 'permission_blocked', reason: 'Location access is turned off for this site.' }],
  [2, NO_POSITION],
  [3, TOO_SLOW],
])

/** Other errors are recognised by their message. The first pattern that matches decides. */
const BY_MESSAGE: [RegExp, Explanation][] = [
  [
    /timed out.*check|check.*timed out/,
    { problem: 'service_error', reason: 'We couldn’t reach our location service.' },
  ],
  [/timed out/, TOO_SLOW],
  [
    /switched off/,
    { problem: 'switched_off', reason: 'Location is switched off in your phone’s settings.' },
  ],
  [
    /denied|permission/,
    { problem: 'permission_blocked', reason: 'Location access is turned off.' },
  ],
  [/unavailable|position/, NO_POSITION],
]

/** Returns why a location check failed, with a sentence for the player. */
export function explainFailure(failure: unknown): Explanation {
  const code = failure instanceof Object && 'code' in failure ? failure.code : undefined
  const words = failure instanceof Error ? failure.message.toLowerCase() : ''
  return (
    BY_CODE.get(code) ??
    BY_MESSAGE.find(([pattern]) => pattern.test(words))?.[1] ?? {
      problem: 'service_error',
      reason: 'We couldn’t confirm your location just now.',
    }
  )
}
