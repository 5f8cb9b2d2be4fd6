import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { useChallengeRows, useStableChallenges } from '@quorvex/features/social'

/** Head-to-heads; first those that the player has yet to answer. However many, the positions follow soon. */
export function useOwnChallenges(challenges: H2HChallengeRow[]) {
  const { heldRows } = useChallengeRows()
  const isWaiting = ({ direction, status }: H2HChallengeRow) =>
    direction === 'received' && status === 'pending'
  const waiting = useStableChallenges(challenges.filter(isWaiting))
  const others = useStableChallenges(challenges.filter(challenge => !isWaiting(challenge)))
  return [
    ...heldRows({
      id: 'waiting',
      title: 'Waiting on you',
      challenges: waiting,
      isCounted: true,
      isFolded: true,
    }),
    ...heldRows({
      id: 'others',
      title: waiting.length > 0 ? 'Other head-to-heads' : 'Head-to-head',
      challenges: others,
      isFolded: true,
    }),
  ]
}
