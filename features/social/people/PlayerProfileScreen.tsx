/*
 * Puts together a player's page from the route's id. The social profile and the player's name load
 * separately, so the title and texts have fallbacks until the name arrives. Two facts decide which
 * cards appear: whether the viewer is signed in and looking at someone else, and whether the
 * viewer has blocked this player. Blocking removes the follow actions, the track record and the
 * wall, but leaves the safety card, which holds the button to unblock.
 */
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { ErrorBoundary } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { ContentContainer, EmptyState, Grid, spacing, VStack } from '@quorvex/ui'
import { Stack, useLocalSearchParams } from 'expo-router'
import { RefreshControl, ScrollView } from 'react-native'
import { ThreadPreview } from '../talk/ThreadPreview'
import { IdentityCard } from './IdentityCard'
import { useSocialProfile } from './queries'
import { SafetyCard } from './SafetyCard'
import { TrackRecord } from './TrackRecord'

/** A player's public page: track record, wall, and buttons to follow, challenge, block or report them. */
export function PlayerProfileScreen() {
  const { id } = useLocalSearchParams<{ id: string }>()
  const { authenticated, playerId } = useApi()
  const profile = useSocialProfile(id)
  const player = usePlayerNames([id]).byId.get(id)
  const { refreshing, onRefresh } = usePullToRefresh(profile.refetch)
  const paddingBottom = useScrollBottomPadding()

  // True only if the first load failed and there is nothing to show. If a later refresh fails, the
  // page stays with the data it already has.
  if (profile.isLoadingError) {
    return (
      <EmptyState
        title="Couldn't load this player"
        description="Something went wrong on our end."
        onRetry={profile.refetch}
      />
    )
  }

  const isOwn = playerId === id
  // Signed-out visitors get no actions and no safety card, even though the page isn't theirs.
  const isOtherPlayer = authenticated && !isOwn
  // Undefined until the profile loads. For a player without a social profile, useSocialProfile
  // gives an empty object, which is truthy, so the safety card and the wall can still appear.
  const shown = profile.data
  // Counts as not blocked while loading, which lets TrackRecord show its skeleton. The safety card
  // and the wall wait for the profile instead, so "Block" isn't offered for a player who is
  // already blocked.
  const isBlocked = shown?.viewer_blocked ?? false
  return (
    <ScrollView refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}>
      <Stack.Screen options={{ title: player?.name ?? 'Player' }} />
      <ContentContainer width="wide" style={{ paddingTop: spacing.lg, paddingBottom }}>
        <Grid min={340} maxColumns={2}>
          <VStack gap="lg">
            <IdentityCard
              playerId={id}
              player={player}
              profile={shown}
              hasActions={isOtherPlayer && !isBlocked}
            />
            {!isBlocked && <TrackRecord profile={shown} />}
            {shown && isOtherPlayer && (
              <SafetyCard
                playerId={id}
                name={player?.name ?? 'this player'}
                isBlocked={isBlocked}
              />
            )}
          </VStack>
          {shown && !isBlocked && (
            <ErrorBoundary>
              <ThreadPreview
                anchorType="post"
                anchorKey={`player:${id}`}
                title="Wall"
                placeholder={isOwn ? 'Say something' : `Say something to ${player?.name ?? 'them'}`}
              />
            </ErrorBoundary>
          )}
        </Grid>
      </ContentContainer>
    </ScrollView>
  )
}
