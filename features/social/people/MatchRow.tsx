import type { ContactMatch } from '@quorvex/api'
import { navigateFromOverlay } from '@quorvex/frame'
import { Avatar, HStack, Text, VStack } from '@quorvex/ui'
import { router } from 'expo-router'
import { Pressable } from 'react-native'
import { FollowButton } from './FollowButton'

type MatchRowProps = {
  player: ContactMatch
  /** Makes the player a link: closes the sheet that the row stands in, for their page to open. */
  onLeave?: () => void
}

export function MatchRow({ player, onLeave }: MatchRowProps) {
  const { player_id, username = '', first_name, last_name } = player
  const fullName = [first_name, last_name].filter(Boolean).join(' ').trim()
  const page = { pathname: '/player/[id]', params: { id: String(player_id) } } as const
  const who = (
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
  )
  return (
    <HStack style={{ minHeight: 56 }}>
      {onLeave ? (
        <Pressable
          role="link"
          onPress={() => navigateFromOverlay(onLeave, () => router.push(page))}
          style={{ flex: 1 }}
        >
          {who}
        </Pressable>
      ) : (
        <VStack flex={1}>{who}</VStack>
      )}
      <FollowButton playerId={player_id} size="sm" testID={`follow-${player_id}`} />
    </HStack>
  )
}
