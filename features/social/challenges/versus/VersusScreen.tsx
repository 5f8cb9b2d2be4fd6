import type { H2HChallenge } from '@quorvex/api'
import { usePortfolioV2 } from '@quorvex/exchange/books'
import { useChallengesNow, useH2HChallenges } from '@quorvex/exchange/holdings'
import { useChallengeIntent } from '@quorvex/exchange/orders'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PushPrimer } from '@quorvex/features/notifications'
import { signInFor, useSideAnswer } from '@quorvex/frame'
import { usePlayerNames, useSettingsQuery } from '@quorvex/frame/player'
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
import { RunningSection, WaitingSection } from '../cards/ChallengeSections'
import { InPlace } from '../places'
import { useH2HHistory, useH2HInbox, useH2HOutbox, useH2HRecord } from '../queries'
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
  const receivedNow = useChallengesNow(inbox.data)
  const sentNow = useChallengesNow(outbox.data)
  const places = {
    running: useSideAnswer([usePortfolioV2(), useSettingsQuery()]),
    record: useSideAnswer(useH2HRecord(opponentId)),
    games: useSideAnswer(useH2HHistory(opponentId)),
    received: useSideAnswer(inbox),
    sent: useSideAnswer(outbox),
  }
  const running = useH2HChallenges().filter(
    row => row.status === 'accepted' && row.opponentId === opponentId,
  )
  // Each answer takes room of its own above what can be pressed.
  if (Object.values(places).includes('awaited')) return <Skeleton.List count={2} height={180} />

  const isPendingHere = ({ status, opponent }: H2HChallenge) =>
    status === 'pending' && String(opponent?.player_id) === opponentId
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
            <VersusPanel opponentId={opponentId} myId={myId} isLate={places.record === 'late'} />
            {places.games === 'here' && games}
          </Grid>,
        ],
        [
          places.received,
          <WaitingSection key="received" direction="received" challenges={received} />,
        ],
        [
          places.sent,
          <Fragment key="sent">
            <WaitingSection direction="sent" challenges={sent} />
            {sent.length > 0 && <PushPrimer moment="challenge" />}
          </Fragment>,
        ],
        ['here', <NewChallenge key="new" opponentId={opponentId} />],
        [places.games, places.games === 'late' && games],
      ]}
    />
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
        before it expires. Both stakes are held on acceptance and settle together when the game
        does; a head-to-head position cannot be sold back early.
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
