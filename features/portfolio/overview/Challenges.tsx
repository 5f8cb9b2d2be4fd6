/*
 * Splits the head-to-head rows by one test and passes each part to its own section, where the
 * second title depends on whether the first part is empty.
 */
import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { H2HSection } from '@quorvex/features/social'

/** Head-to-heads; first those that the player has yet to answer. */
export function Challenges({ challenges }: { challenges: H2HChallengeRow[] }) {
  const isWaiting = ({ direction, status }: H2HChallengeRow) =>
    direction === 'received' && status === 'pending'
  const waiting = challenges.filter(isWaiting)
  // Negating the same test puts each challenge in exactly one section.
  const others = challenges.filter(challenge => !isWaiting(challenge))
  return (
    <>
      <H2HSection title="Waiting on you" rows={waiting} isCounted />
      <H2HSection
        title={waiting.length > 0 ? 'Other head-to-heads' : 'Head-to-head'}
        rows={others}
      />
    </>
  )
}
