import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { Primer } from '@quorvex/features/guidance'
import { PushPrimer } from '@quorvex/features/notifications'
import { useApi } from '@quorvex/frame/session'
import { ContentContainer, EmptyState, PageHeader, Skeleton, spacing } from '@quorvex/ui'
import { router } from 'expo-router'
import { ScrollView } from 'react-native'
import { H2HSection, WaitingSection } from './cards/ChallengeSections'
import { H2H_IS_DIRECTED } from './guidance'
import { isPending, useH2HInbox, useH2HOutbox, useRunningChallenges } from './queries'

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
  const { data: received = [] } = inbox
  const { data: sent = [] } = outbox

  if (inbox.isLoading || (received.length === 0 && outbox.isLoading)) return <Awaited />
  if (received.length + sent.length > 0 || inbox.isLoadingError || outbox.isLoadingError) {
    return (
      <>
        <WaitingSection on="you" challenges={received} list={inbox} />
        <WaitingSection on="them" challenges={sent} list={outbox} />
        {sent.some(isPending) && <PushPrimer moment="challenge" />}
        <H2HSection title="Active" rows={active} isCounted />
      </>
    )
  }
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
