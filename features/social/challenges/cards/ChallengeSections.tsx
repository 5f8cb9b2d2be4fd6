import type { H2HChallenge } from '@quorvex/api'
import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { Grid, SectionHeader, Text, VStack } from '@quorvex/ui'
import { ChallengeCard } from './ChallengeCard'
import { H2HCard } from './H2HCard'

type RunningSectionProps = { title: string; running: H2HChallengeRow[] }

/** Challenges that were accepted and wait for the result. */
export function RunningSection({ title, running }: RunningSectionProps) {
  if (running.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title={running.length > 1 ? `${title} · ${running.length}` : title} />
      <Grid min={300} gap="md">
        {running.map(h2h => (
          <H2HCard key={h2h.order_id} h2h={h2h} />
        ))}
      </Grid>
    </VStack>
  )
}

type WaitingSectionProps = { direction: 'received' | 'sent'; challenges: H2HChallenge[] }

export function WaitingSection({ direction, challenges }: WaitingSectionProps) {
  if (challenges.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title={direction === 'received' ? 'Waiting on you' : 'Waiting on them'} />
      {direction === 'sent' && (
        <Text variant="caption" color="textSecondary">
          The stake on a pending challenge is already reserved out of your balance.
        </Text>
      )}
      <Grid min={300} gap="md">
        {challenges.map(challenge => (
          <ChallengeCard key={challenge.order_id} challenge={challenge} direction={direction} />
        ))}
      </Grid>
    </VStack>
  )
}
