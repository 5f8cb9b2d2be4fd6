import { useChallengeRows } from '@quorvex/exchange/holdings'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { Primer } from '@quorvex/features/guidance'
import { PushPrimer } from '@quorvex/features/notifications'
import { signInFor, useSideAnswer } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { ContentContainer, EmptyState, PageHeader, Skeleton, spacing } from '@quorvex/ui'
import { router } from 'expo-router'
import { Fragment } from 'react'
import { ScrollView } from 'react-native'
import { RunningSection, WaitingSection } from './cards/ChallengeSections'
import { H2H_IS_DIRECTED } from './guidance'
import { InPlace } from './places'
import { useH2HInbox, useH2HOutbox, useRunningChallenges } from './queries'

/** All that the player and others dare one another. */
export function ChallengesScreen() {
  const paddingBottom = useScrollBottomPadding()
  return (
    <ScrollView>
      <ContentContainer width="wide" style={{ gap: spacing.lg, paddingBottom }}>
        <PageHeader
          title="Challenges"
          subtitle="A head-to-head is a price aimed at one player instead of the book."
          style={{ paddingBottom: 0 }}
        />
        <Primer item={H2H_IS_DIRECTED} />
        <Challenges />
      </ContentContainer>
    </ScrollView>
  )
}

function Challenges() {
  const { ready, authenticated } = useApi()
  if (!ready) return <Awaited />
  if (authenticated) return <OwnChallenges />
  return (
    <EmptyState
      icon="users"
      title="Sign in to see your challenges"
      description="Head-to-heads are private between the two players in them."
      actionLabel="Sign in"
      onAction={() => signInFor('/h2h')}
    />
  )
}

function Awaited() {
  return (
    <>
      <Skeleton.Box height={96} />
      <Skeleton.Box height={96} />
    </>
  )
}

function OwnChallenges() {
  const inbox = useH2HInbox()
  const outbox = useH2HOutbox()
  const active = useRunningChallenges()
  const received = useChallengeRows(inbox.data)
  const sent = useChallengeRows(outbox.data)
  const receivedPlace = useSideAnswer(inbox)
  const sentPlace = useSideAnswer(outbox)

  if (receivedPlace === 'awaited' || sentPlace === 'awaited') return <Awaited />
  const hasFailed = inbox.isLoadingError || outbox.isLoadingError
  if (received.length + sent.length + active.length > 0 || hasFailed) {
    return (
      <InPlace
        sections={[
          [
            receivedPlace,
            <WaitingSection key="received" on="you" challenges={received} list={inbox} />,
          ],
          [
            sentPlace,
            <Fragment key="sent">
              <WaitingSection on="them" challenges={sent} list={outbox} />
              {sent.some(({ status }) => status === 'pending') && <PushPrimer moment="challenge" />}
            </Fragment>,
          ],
          ['here', <RunningSection key="active" title="Active" running={active} />],
        ]}
      />
    )
  }
  if (inbox.isLoading || outbox.isLoading) return <Awaited />
  return (
    <EmptyState
      icon="users"
      title="No challenges"
      description="Challenge someone from a game's order ticket — pick a price, pick a player, and it goes to them instead of onto the book. They can accept or decline until it expires."
      actionLabel="Find a game"
      onAction={() => router.dismissTo('/(tabs)/markets')}
    />
  )
}
