/*
 * Renders titled groups of cards: one for head-to-heads from the player's books, one for
 * challenges that wait for an answer. Both groups disappear when they have no rows, and both pass
 * their cards through the same grid. The waiting group also takes the state of the query behind
 * it, so a failed load shows a message with a retry in place of the cards.
 */
import type { H2HChallenge, Id } from '@quorvex/api'
import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { ReadFailed } from '@quorvex/frame'
import { Grid, SectionHeader, StillRows, Text, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { ChallengeCard } from './ChallengeCard'
import { H2HCard } from './H2HCard'

type H2HSectionProps = {
  title: string
  rows: H2HChallengeRow[]
  /** Their number stands beside the title, unless there is only one. */
  isCounted?: boolean
}

/** Head-to-heads from the player's books; nothing where there are none. */
export function H2HSection({ title, rows, isCounted = false }: H2HSectionProps) {
  if (rows.length === 0) return null
  // With the title "Running", three rows give "Running · 3", and a single row gives "Running".
  return (
    <VStack gap="sm">
      <SectionHeader title={isCounted && rows.length > 1 ? `${title} · ${rows.length}` : title} />
      <Cards of={rows}>
        {rows.map(row => (
          <H2HCard key={row.order_id} h2h={row} />
        ))}
      </Cards>
    </VStack>
  )
}

type WaitingSectionProps = {
  on: 'you' | 'them'
  challenges: H2HChallenge[]
  /** Where they come from. */
  list: { isLoadingError: boolean; refetch: () => unknown }
}

export function WaitingSection({ on, challenges, list }: WaitingSectionProps) {
  // Has to come before the check for an empty list. A failed load can leave the list empty too,
  // and the player would then see neither the error nor the retry.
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
      <Cards of={challenges}>
        {challenges.map(challenge => (
          <ChallengeCard
            key={challenge.order_id}
            challenge={challenge}
            direction={on === 'you' ? 'received' : 'sent'}
          />
        ))}
      </Cards>
    </VStack>
  )
}

/** One that has just taken another's place takes no press meant for that. */
function Cards({ of, children }: { of: { order_id: Id }[]; children: ReactNode }) {
  // The ids and the cards come in separately, so callers must build the children from the same
  // list, in the same order.
  return (
    <StillRows ids={of.map(({ order_id }) => order_id)}>
      <Grid min={300} gap="md">
        {children}
      </Grid>
    </StillRows>
  )
}
