/*
 * Gathers what there is between the player and the opponent named in the route: running games, the
 * record, pending challenges both ways, and a way to start a new one. The session is checked
 * first, and the page's queries start only in `Versus`, after those checks. There the inbox and
 * outbox are narrowed to this opponent, held stable while the page is open, and turned into rows.
 * The opponent's profile decides whether the page compares and invites, or says that the opponent
 * is blocked.
 */
import type { H2HChallenge } from '@quorvex/api'
import { useChallengeIntent, useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PushPrimer } from '@quorvex/features/notifications'
import { LongPage } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Button,
  Card,
  Divider,
  EmptyState,
  Grid,
  HStack,
  Icon,
  Skeleton,
  spacing,
  Text,
  VStack,
} from '@quorvex/ui'
import { router, useLocalSearchParams } from 'expo-router'
import type { ReactElement } from 'react'
import { View } from 'react-native'
import { useSocialProfile } from '../../people/queries'
import { useChallengeRows } from '../cards/useChallengeRows'
import { isPending, useH2HInbox, useH2HOutbox, useRunningChallenges } from '../queries'
import { useStableChallenges } from '../stableChallenges'
import { GamesAgainst } from './GamesAgainst'
import { VersusPanel } from './VersusPanel'

/** All head-to-heads between the player and one opponent. */
export function VersusScreen() {
  const { opponent_id: opponentId = '' } = useLocalSearchParams<{ opponent_id: string }>()
  const { ready, authenticated, playerId: myId = '' } = useApi()

  // Has to come before the sign-in check, or a signed-in player would be told to sign in while the
  // session is still being restored.
  if (!ready) return <Page rows={[<Skeleton.Box key="awaited" height={180} />]} />
  if (!authenticated) {
    return (
      <Page
        rows={[
          <EmptyState
            key="visitor"
            icon="lock"
            title="Sign in to see this"
            description="A head-to-head record is private between the two players in it."
          />,
        ]}
      />
    )
  }
  // Follows the sign-in check because both ids default to an empty string: a visitor on a route
  // without an opponent would otherwise be told "That is you".
  if (myId === opponentId) {
    return (
      <Page
        rows={[
          <EmptyState
            key="oneself"
            icon="info"
            title="That is you"
            description="Open another player's profile to see how you do against them."
          />,
        ]}
      />
    )
  }
  return <Versus opponentId={opponentId} myId={myId} />
}

/**
 * Takes an array of elements and not children, so each row needs a key of its own.
 */
function Page({ rows }: { rows: ReactElement[] }) {
  const paddingBottom = useScrollBottomPadding()
  // The list keeps its first visible row in place when rows are inserted above it. This row is always the
  // first, so that sections that load later appear below it and not out of sight.
  const top = <View key="top" style={{ height: spacing.lg }} />
  return <LongPage rows={[top, ...rows]} contentContainerStyle={{ paddingBottom }} />
}

type VersusProps = { opponentId: string; myId: string }

function Versus({ opponentId, myId }: VersusProps) {
  const inbox = useH2HInbox()
  const outbox = useH2HOutbox()
  const profile = useSocialProfile(opponentId)
  // `Versus` works with the route's id, a string, and compares it strictly with the row's
  // `opponentId`.
  const running = useRunningChallenges().filter(row => row.opponentId === opponentId)
  // The id is converted before comparing, as 7 and "7" mean the same player. A challenge without
  // an opponent gives "undefined" and so doesn't match a real id.
  const isPendingHere = (challenge: H2HChallenge) =>
    isPending(challenge) && String(challenge.opponent?.player_id) === opponentId
  // The filter runs first, so a challenge that stops being pending drops out of the input, and the
  // hook can keep its place and mark it as gone. Received and sent challenges are held separately,
  // each with its own query to tell whether the cached data is outdated.
  const received = useStableChallenges((inbox.data ?? []).filter(isPendingHere), inbox)
  const sent = useStableChallenges((outbox.data ?? []).filter(isPendingHere), outbox)
  const { portfolioRows, pendingRows } = useChallengeRows([...received, ...sent])
  // Counts as not blocked until the profile has loaded, so the comparison and the new challenge
  // card show in the meantime.
  const isBlocked = profile.data?.viewer_blocked ?? false
  // Both `portfolioRows` and `pendingRows` return several rows, which are spread so that the page
  // gets one flat list. `sent` includes challenges marked as gone, so the push primer stays as
  // long as their rows do.
  return (
    <Page
      rows={[
        ...portfolioRows({
          id: 'running',
          title: 'Running now',
          challenges: running,
          isCounted: true,
        }),
        <Grid key="record" min={340} maxColumns={2} style={{ paddingTop: spacing.lg }}>
          <VersusPanel opponentId={opponentId} myId={myId} isCompared={!isBlocked} />
          <GamesAgainst opponentId={opponentId} />
        </Grid>,
        ...pendingRows({ waitingFor: 'you', challenges: received, list: inbox }),
        ...pendingRows({ waitingFor: 'them', challenges: sent, list: outbox }),
        <VStack key="next" gap="lg" style={{ paddingTop: spacing.lg }}>
          {sent.length > 0 && <PushPrimer moment="challenge" />}
          {isBlocked ? (
            <Blocked opponentId={opponentId} />
          ) : (
            <NewChallenge opponentId={opponentId} />
          )}
        </VStack>,
      ]}
    />
  )
}

function Blocked({ opponentId }: { opponentId: string }) {
  // The name may not have loaded yet, so the sentence has to read well with the fallback too.
  const name = usePlayerNames([opponentId]).byId.get(opponentId)?.name ?? 'this player'
  return (
    <Card tone="sunken" gap="sm">
      <Text variant="caption" color="textSecondary">
        {`You have blocked ${name}. Neither of you can challenge the other.`}
      </Text>
      <Button
        title="Open their profile"
        variant="secondary"
        onPress={() => router.push({ pathname: '/player/[id]', params: { id: opponentId } })}
      />
    </Card>
  )
}

function NewChallenge({ opponentId }: { opponentId: string }) {
  const opponent = usePlayerNames([opponentId]).byId.get(opponentId)
  // The intent is set before the navigation, so that it is in place when the markets page appears.
  // `getState()` reaches the store without subscribing this card to it. While the opponent's name
  // is unknown, the intent is left as it was and the button only navigates.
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
      <Button
        title={`Challenge ${opponent?.name ?? 'them'}`}
        variant="secondary"
        onPress={challenge}
      />
    </Card>
  )
}
