import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { useChallengeRows, useStableChallenges } from '@quorvex/features/social'

/**
 * Returns the rows with the player's head-to-heads, those that need an answer first. Long lists are
 * collapsed, to keep the positions below within reach.
 */
export function useOwnChallenges(challenges: H2HChallengeRow[]) {
  const { portfolioRows } = useChallengeRows()
  const needsResponse = ({ direction, status }: H2HChallengeRow) =>
    direction === 'received' && status === 'pending'
  const waiting = useStableChallenges(challenges.filter(needsResponse))
  const others = useStableChallenges(challenges.filter(challenge => !needsResponse(challenge)))
  return [
    ...portfolioRows({
      id: 'waiting',
      title: 'Waiting on you',
      challenges: waiting,
      isCounted: true,
      isFolded: true,
    }),
    ...portfolioRows({
      id: 'others',
      title: waiting.length > 0 ? 'Other head-to-heads' : 'Head-to-head',
      challenges: others,
      isFolded: true,
    }),
  ]
}
