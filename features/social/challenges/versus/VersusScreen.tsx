import { usePortfolioV2 } from '@quorvex/exchange/books'
import { type H2HChallengeRow, useChallengeRows } from '@quorvex/exchange/holdings'
import { useChallengeIntent } from '@quorvex/exchange/orders'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PushPrimer } from '@quorvex/features/notifications'
import { signInFor, useSideAnswer } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { isNotFound } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Button,
  Card,
  ContentContainer,
  Divider,
  EmptyState,
  Grid,
  HStack,
  Icon,
  radius,
  Skeleton,
  spacing,
  Text,
} from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import { Fragment, type ReactNode } from 'react'
import { ScrollView } from 'react-native'
import { useSocialProfile } from '../../people/queries'
import { RunningSection, WaitingSection } from '../cards/ChallengeSections'
import { InPlace } from '../places'
import {
  useH2HHistory,
  useH2HInbox,
  useH2HOutbox,
  useH2HRecord,
  useRunningChallenges,
} from '../queries'
import { GamesAgainst } from './GamesAgainst'
import { VersusPanel } from './VersusPanel'

/** Everything between the player and one opponent. */
export function VersusScreen() {
  const { opponent_id: opponentId = '' } = useLocalSearchParams<{ opponent_id: string }>()
  const { ready, authenticated, playerId: myId = '' } = useApi()

  if (!ready) {
    return (
      <Page>
        <Skeleton.Box height={180} />
      </Page>
    )
  }
  if (!authenticated) {
    return (
      <Page>
        <EmptyState
          icon="lock"
          title="Sign in to see this"
          description="A head-to-head record is private between the two players in it."
          actionLabel="Sign in"
          onAction={() => signInFor(`/h2h/${opponentId}`)}
        />
      </Page>
    )
  }
  if (myId === opponentId) {
    return (
      <Page>
        <EmptyState
          icon="info"
          title="That is you"
          description="Open another player's profile to see how you do against them."
        />
      </Page>
    )
  }
  return (
    <Page>
      <Rivalry opponentId={opponentId} myId={myId} />
    </Page>
  )
}

function Page({ children }: { children: ReactNode }) {
  const paddingBottom = useScrollBottomPadding()
  return (
    <ScrollView>
      <ContentContainer
        width="wide"
        style={{ gap: spacing.lg, paddingTop: spacing.lg, paddingBottom }}
      >
        {children}
      </ContentContainer>
    </ScrollView>
  )
}

type RivalryProps = { opponentId: string; myId: string }

function Rivalry({ opponentId, myId }: RivalryProps) {
  const inbox = useH2HInbox()
  const outbox = useH2HOutbox()
  const receivedNow = useChallengeRows(inbox.data)
  const sentNow = useChallengeRows(outbox.data)
  const profile = useSocialProfile(opponentId)
  const places = {
    running: useSideAnswer(usePortfolioV2('FOR_MONEY')),
    record: useSideAnswer(useH2HRecord(opponentId)),
    games: useSideAnswer(useH2HHistory(opponentId)),
    received: useSideAnswer(inbox),
    sent: useSideAnswer(outbox),
    profile: useSideAnswer(profile),
  }
  const running = useRunningChallenges().filter(row => row.opponentId === opponentId)
  // Each answer takes room of its own above what can be pressed.
  if (Object.values(places).includes('awaited')) return <Skeleton.List count={2} height={180} />

  const isPendingHere = (row: H2HChallengeRow) =>
    row.status === 'pending' && row.opponentId === opponentId
  // Whoever blocked the other: neither sees how the other does, nor can challenge them.
  const isApart = profile.data?.viewer_blocked || isNotFound(profile.error)
  const received = receivedNow.filter(isPendingHere)
  const sent = sentNow.filter(isPendingHere)
  const games = <GamesAgainst key="games" opponentId={opponentId} />
  return (
    <InPlace
      sections={[
        [places.running, <RunningSection key="running" title="Running now" running={running} />],
        [
          'here',
          <Grid key="record" min={340} maxColumns={2}>
            <VersusPanel
              opponentId={opponentId}
              myId={myId}
              isLate={places.record === 'late'}
              isCompared={!isApart}
            />
            {places.games === 'here' && games}
          </Grid>,
        ],
        [
          places.received,
          <WaitingSection key="received" on="you" challenges={received} list={inbox} />,
        ],
        [
          places.sent,
          <Fragment key="sent">
            <WaitingSection on="them" challenges={sent} list={outbox} />
            {sent.length > 0 && <PushPrimer moment="challenge" />}
          </Fragment>,
        ],
        [
          'here',
          isApart ? (
            <Apart
              key="new"
              opponentId={opponentId}
              isBlocker={profile.data?.viewer_blocked === true}
            />
          ) : (
            <NewChallenge key="new" opponentId={opponentId} />
          ),
        ],
        [places.games, places.games === 'late' && games],
      ]}
    />
  )
}

type ApartProps = { opponentId: string; isBlocker: boolean }

function Apart({ opponentId, isBlocker }: ApartProps) {
  const name = usePlayerNames([opponentId]).byId.get(opponentId)?.name ?? 'this player'
  return (
    <Card tone="sunken" gap="sm">
      <Text variant="caption" color="textSecondary">
        {isBlocker
          ? `You have blocked ${name}. Neither of you can challenge the other.`
          : `You can’t challenge ${name}.`}
      </Text>
      {isBlocker && (
        <Button
          title="Open their profile"
          variant="secondary"
          onPress={() => router.push({ pathname: '/player/[id]', params: { id: opponentId } })}
        />
      )}
    </Card>
  )
}

function NewChallenge({ opponentId }: { opponentId: string }) {
  const opponent = usePlayerNames([opponentId]).byId.get(opponentId)
  const challenge = () => {
    if (opponent) {
      useChallengeIntent.getState().set({ player_id: opponent.playerId, name: opponent.name })
    }
    router.dismissTo('/(tabs)/markets')
  }
  return (
    <Card tone="sunken" gap="sm">
      <HStack gap="sm">
        <Icon name="info" size={16} color="textSecondary" />
        <Text variant="bodyMedium">How a head-to-head works</Text>
      </HStack>
      <Text variant="caption" color="textSecondary">
        A challenge is a price aimed at one player instead of the order book. It never matches
        against anyone else, and it can only be filled by the person it names — by accepting it
        before it expires. The challenger’s stake is held from the start, the other one on
        acceptance, and both settle together when the game does; a head-to-head position cannot be
        sold back early.
      </Text>
      <Divider />
      {opponent?.isAwaited ? (
        <Skeleton.Box height={44} width={160} radius={radius.md} style={{ alignSelf: 'center' }} />
      ) : (
        <Button
          title={`Challenge ${opponent?.name ?? 'them'}`}
          variant="secondary"
          onPress={challenge}
        />
      )}
    </Card>
  )
}
