import type { H2HChallenge } from '@quorvex/api'

/** Returns the ids of the players who sent the challenges, without duplicates and in the same order. */
export function challengerIds(challenges: Pick<H2HChallenge, 'opponent'>[]): string[] {
  return [
    ...new Set(challenges.map(({ opponent }) => String(opponent?.player_id ?? '')).filter(Boolean)),
  ]
}

export function headlineOf(firstName = 'Someone', challengers: number): string {
  const others = Math.max(0, challengers - 1)
  if (others === 0) return `${firstName} challenged you`
  return `${firstName} and ${others} ${others === 1 ? 'other' : 'others'} challenged you`
}
