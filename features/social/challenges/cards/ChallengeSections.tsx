import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { ReadFailed } from '@quorvex/frame'
import { SectionHeader, Text, VStack } from '@quorvex/ui'
import { ChallengeCards } from './ChallengeCards'

type RunningSectionProps = { title: string; running: H2HChallengeRow[] }

/** Challenges that were accepted and wait for the result. */
export function RunningSection({ title, running }: RunningSectionProps) {
  if (running.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title={running.length > 1 ? `${title} · ${running.length}` : title} />
      <ChallengeCards challenges={running} />
    </VStack>
  )
}

type WaitingSectionProps = {
  on: 'you' | 'them'
  challenges: H2HChallengeRow[]
  /** Where they come from. */
  list: { isLoadingError: boolean; refetch: () => unknown }
}

export function WaitingSection({ on, challenges, list }: WaitingSectionProps) {
  if (list.isLoadingError) {
    const which = on === 'you' ? 'received' : 'sent'
    return (
      <ReadFailed message={`Couldn't load the challenges you ${which}.`} onRetry={list.refetch} />
    )
  }
  if (challenges.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title={`Waiting on ${on}`} />
      {on === 'them' && (
        <Text variant="caption" color="textSecondary">
          The stake on a pending challenge is already reserved out of your balance.
        </Text>
      )}
      <ChallengeCards challenges={challenges} />
    </VStack>
  )
}
