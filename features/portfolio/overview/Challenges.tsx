import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { ChallengeCards } from '@quorvex/features/social'
import { SectionHeader, VStack } from '@quorvex/ui'

/** Head-to-heads; first those that the player has yet to answer. */
export function Challenges({ challenges }: { challenges: H2HChallengeRow[] }) {
  const isWaiting = ({ direction, status }: H2HChallengeRow) =>
    direction === 'received' && status === 'pending'
  const waiting = challenges.filter(isWaiting)
  const others = challenges.filter(challenge => !isWaiting(challenge))
  return (
    <>
      <Section
        title={waiting.length > 1 ? `Waiting on you · ${waiting.length}` : 'Waiting on you'}
        challenges={waiting}
      />
      <Section
        title={waiting.length > 0 ? 'Other head-to-heads' : 'Head-to-head'}
        challenges={others}
      />
    </>
  )
}

function Section({ title, challenges }: { title: string; challenges: H2HChallengeRow[] }) {
  if (challenges.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title={title} />
      <ChallengeCards challenges={challenges} />
    </VStack>
  )
}
