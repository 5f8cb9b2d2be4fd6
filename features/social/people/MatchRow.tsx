/*
 * Shows one matched player with a follow button. The caller decides whether the name is a link by
 * passing a callback or not; the follow button stays outside that link, so pressing it doesn't
 * open the player's page.
 */
import type { ContactMatch } from '@quorvex/api'
import { displayName } from '@quorvex/frame/player'
import { Avatar, HStack, Text, VStack } from '@quorvex/ui'
import { FollowButton } from './FollowButton'
import { PlayerLink } from './PlayerLink'

type MatchRowProps = {
  player: ContactMatch
  /**
   * If given, the name links to the player's page. Called before that page opens, to close the sheet with the
   * row.
   */
  onLeave?: () => void
}

export function MatchRow({ player, onLeave }: MatchRowProps) {
  const { player_id, username, first_name, last_name } = player
  // Either part may be missing: "Ana" and no last name give "Ana" without a trailing space. With
  // neither, this is empty and the second line is dropped.
  const fullName = [first_name, last_name].filter(Boolean).join(' ')
  const who = (
    <HStack>
      <Avatar name={displayName(player_id, fullName, username)} size={36} />
      <VStack flex={1} gap="none">
        <Text variant="bodyMedium" numberOfLines={1}>
          {username ? `@${username}` : displayName(player_id, fullName)}
        </Text>
        {Boolean(username && fullName) && (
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
        <PlayerLink playerId={player_id} onLeave={onLeave} style={{ flex: 1 }}>
          {who}
        </PlayerLink>
      ) : (
        <VStack flex={1}>{who}</VStack>
      )}
      <FollowButton playerId={player_id} size="sm" testID={`follow-${player_id}`} />
    </HStack>
  )
}
