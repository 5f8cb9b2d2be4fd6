import type { ContactMatch } from '@quorvex/api'
import { navigateFromOverlay } from '@quorvex/frame'
import { Avatar, HStack, Text, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import { Pressable } from 'react-native'
import { FollowButton } from './FollowButton'

type MatchRowProps = {
  player: ContactMatch
  /** Closes the sheet that the row stands in, for the player's page to open. */
  onLeave: () => void
}

export function MatchRow({ player, onLeave }: MatchRowProps) {
  const { player_id, username = '', first_name, last_name } = player
  const fullName = [first_name, last_name].filter(Boolean).join(' ').trim()
  const openProfile = () =>
    navigateFromOverlay(onLeave, () =>
      router.push({ pathname: '/player/[id]', params: { id: String(player_id) } }),
    )
  return (
    <HStack style={{ minHeight: 56 }}>
      <Pressable role="link" onPress={openProfile} style={{ flex: 1 }}>
        <HStack>
          <Avatar name={fullName || username} size={36} />
          <VStack flex={1} gap="none">
            <Text variant="bodyMedium" numberOfLines={1}>{`@${username}`}</Text>
            {fullName !== '' && (
              <Text variant="caption" color="textSecondary" numberOfLines={1}>
                {fullName}
              </Text>
            )}
          </VStack>
        </HStack>
      </Pressable>
      <FollowButton playerId={player_id} size="sm" testID={`follow-${player_id}`} />
    </HStack>
  )
}
