/*
 * Draws the top of a player's page: avatar and name, follower counts, and buttons to follow the
 * player or open a head-to-head. Identity and profile arrive separately, so the name can appear
 * while a skeleton still stands in for the counts. The buttons need the profile too, because it
 * says whether the viewer already follows the player.
 */
import type { SocialProfile } from '@quorvex/api'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { Avatar, Button, Card, HStack, Skeleton, Text, Title, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import { View } from 'react-native'
import { useFollow } from './queries'

type IdentityCardProps = {
  playerId: string
  player: PlayerIdentity | undefined
  /**
   * Undefined until it is known. If it has viewer_blocked set, the counts are left out.
   */
  profile: SocialProfile | undefined
  hasActions: boolean
}

export function IdentityCard({ playerId, player, profile, hasActions }: IdentityCardProps) {
  // Stands in until the identity is there, so that the avatar and title have a name.
  const name = player?.name ?? 'Player'
  return (
    <Card gap="lg">
      <HStack gap="lg">
        <Avatar uri={player?.avatarUrl} name={name} size={64} />
        <View style={{ flex: 1 }}>
          <Title>{name}</Title>
        </View>
      </HStack>
      {!profile && <Skeleton.Box height={20} width={160} />}
      {profile && !profile.viewer_blocked && (
        <HStack gap="2xl">
          <Count count={profile.follower_count} label="Followers" />
          <Count count={profile.following_count} label="Following" />
        </HStack>
      )}
      {profile && hasActions && (
        <VStack gap="sm">
          <FollowToggle playerId={playerId} isFollowing={profile.viewer_follows} />
          <Button
            title="Head to head"
            variant="secondary"
            fullWidth
            onPress={() =>
              router.push({ pathname: '/h2h/[opponent_id]', params: { opponent_id: playerId } })
            }
          />
        </VStack>
      )}
    </Card>
  )
}

/**
 * A missing count is shown as 0.
 */
function Count({ count = 0, label }: { count?: number; label: string }) {
  return (
    <VStack gap="none">
      <Text variant="h3" numeric>
        {count}
      </Text>
      <Text variant="caption" color="textSecondary">
        {label}
      </Text>
    </VStack>
  )
}

type FollowToggleProps = { playerId: string; isFollowing?: boolean }

/**
 * Unlike FollowButton, this keeps no state of its own. A press sends the opposite of the prop, and
 * the label changes once the parent passes an updated profile.
 */
function FollowToggle({ playerId, isFollowing = false }: FollowToggleProps) {
  const follow = useFollow(playerId)
  return (
    <Button
      title={isFollowing ? 'Following' : 'Follow'}
      variant={isFollowing ? 'secondary' : 'save'}
      fullWidth
      disabled={follow.isPending}
      onPress={() => follow.mutate(!isFollowing)}
    />
  )
}
