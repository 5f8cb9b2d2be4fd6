import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { Primer } from '@quorvex/features/guidance'
import { PushPrimer } from '@quorvex/features/notifications'
import { LongPage } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { ContentContainer, EmptyState, PageHeader, Skeleton, spacing, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import type { ReactElement } from 'react'
import { useChallengeRows } from './cards/useChallengeRows'
import { H2H_IS_DIRECTED } from './guidance'
import { isPending, useH2HInbox, useH2HOutbox, useRunningChallenges } from './queries'
import { useStableChallenges } from './stableChallenges'

/** All head-to-head challenges that the player has sent or received. */
export function ChallengesScreen() {
  const { ready, authenticated } = useApi()
  if (!ready) return <Page rows={LOADING_ROWS} />
  if (authenticated) return <OwnChallenges />
  return (
    <Page
      rows={[
        <EmptyState
          key="visitor"
          icon="users"
          title="Sign in to see your challenges"
          description="Head-to-heads are private between the two players in them."
        />,
      ]}
    />
  )
}

function Page({ rows }: { rows: ReactElement[] }) {
  const paddingBottom = useScrollBottomPadding()
  return (
    <LongPage
      rows={rows}
      contentContainerStyle={{ paddingBottom }}
      header={
        <ContentContainer width="wide" style={{ gap: spacing.lg }}>
          <PageHeader
            title="Challenges"
            subtitle="A head-to-head is a price aimed at one player instead of the book."
            style={{ paddingBottom: 0 }}
          />
          <Primer item={H2H_IS_DIRECTED} />
        </ContentContainer>
      }
    />
  )
}

const LOADING_ROWS = ['first', 'second'].map(key => (
  <VStack key={key} style={{ paddingTop: spacing.lg }}>
    <Skeleton.Box height={96} />
  </VStack>
))

function OwnChallenges() {
  const inbox = useH2HInbox()
  const outbox = useH2HOutbox()
  const active = useRunningChallenges()
  const received = useStableChallenges(inbox.data ?? [], inbox)
  const sent = useStableChallenges(outbox.data ?? [], outbox)
  const { portfolioRows, pendingRows } = useChallengeRows([...received, ...sent])

  if (inbox.isLoading || (received.length === 0 && outbox.isLoading))
    return <Page rows={LOADING_ROWS} />
  if (received.length + sent.length > 0 || inbox.isLoadingError || outbox.isLoadingError) {
    return (
      <Page
        rows={[
          ...pendingRows({ waitingFor: 'you', challenges: received, list: inbox }),
          ...pendingRows({ waitingFor: 'them', challenges: sent, list: outbox }),
          <VStack key="push" gap="none">
            {sent.some(isPending) && (
              <PushPrimer moment="challenge" style={{ marginTop: spacing.lg }} />
            )}
          </VStack>,
          ...portfolioRows({ id: 'active', title: 'Active', challenges: active, isCounted: true }),
        ]}
      />
    )
  }
  return (
    <Page
      rows={[
        <EmptyState
          key="none"
          icon="users"
          title="No challenges"
          description="Challenge someone from a game's order ticket — pick a price, pick a player, and it goes to them instead of onto the book. They can accept or decline until it expires."
          actionLabel="Find a game"
          onAction={() => router.dismissTo('/(tabs)/markets')}
        />,
      ]}
    />
  )
}
