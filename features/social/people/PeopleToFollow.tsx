/*
 * Suggests players to follow and offers a way to find friends. PeopleToFollow loads the
 * suggestions, looks up the names and pictures of those players in one call, and hands each row
 * its suggestion and identity. It shows a skeleton while loading, a short explanation for an empty
 * list, or the rows. Both cards end in FindFriendsRow, which reports through onFinding. Each row
 * holds its own follow mutation, so the state of one button doesn't affect the others.
 */
import type { FollowSuggestion } from '@quorvex/api'
import { type PlayerIdentity, usePlayerNames, useSuggestions } from '@quorvex/frame/player'
import { Avatar, Button, Card, Divider, HStack, Skeleton, Text, VStack } from '@quorvex/ui'
import { Fragment } from 'react'
import { FindFriendsRow } from './contacts/FindFriendsRow'
import { PlayerName } from './PlayerLink'
import { useFollow } from './queries'
import { activityText } from './texts'

type PeopleToFollowProps = {
  limit?: number
  /** Called when the sheet for finding friends opens, and when it closes. */
  onFinding: (isFinding: boolean) => void
}

/** Suggests players who have traded this week. */
export function PeopleToFollow({ limit = 5, onFinding }: PeopleToFollowProps) {
  const { data, isPending } = useSuggestions(limit)
  // Falls back to an empty list so that the name lookup below can run on each render, before the
  // early returns. React needs hooks to be called in the same order every time.
  const offered = data?.suggestions ?? []
  const { byId } = usePlayerNames(offered.map(({ player_id }) => player_id))

  if (isPending) {
    return (
      <Card>
        <Skeleton.List count={2} height={44} />
      </Card>
    )
  }
  // Must come after the pending check, because the list is also empty while the suggestions load.
  if (offered.length === 0) {
    return (
      <Card tone="sunken" gap="sm">
        <Text variant="bodyMedium">Nobody to suggest yet</Text>
        <Text variant="caption" color="textSecondary">
          Suggestions come from people who traded this week. Check back after the next slate of
          games.
        </Text>
        <FindFriendsRow onFinding={onFinding} />
      </Card>
    )
  }
  return (
    <Card title="People to follow">
      <Text variant="caption" color="textSecondary">
        Active this week
      </Text>
      <VStack gap="none">
        {offered.map(suggestion => (
          <Fragment key={suggestion.player_id}>
            <SuggestionRow
              suggestion={suggestion}
              player={byId.get(String(suggestion.player_id))}
            />
            <Divider />
          </Fragment>
        ))}
      </VStack>
      <FindFriendsRow onFinding={onFinding} />
    </Card>
  )
}

type SuggestionRowProps = { suggestion: FollowSuggestion; player: PlayerIdentity | undefined }

function SuggestionRow({ suggestion, player }: SuggestionRowProps) {
  const { player_id } = suggestion
  const follow = useFollow(player_id)
  // The button changes on the press, before the service answers. If the request fails, both flags
  // are false and it reads "Follow" again, ready for another try.
  const isFollowing = follow.isPending || follow.isSuccess
  const name = player?.name ?? 'Player'
  return (
    <HStack paddingY="md">
      <Avatar uri={player?.avatarUrl} name={name} size={32} />
      <VStack flex={1} style={{ gap: 2 }}>
        <PlayerName playerId={player_id} name={name} />
        <Text variant="caption" color="textSecondary">
          {activityText(suggestion)}
        </Text>
      </VStack>
      <Button
        title={isFollowing ? 'Following' : 'Follow'}
        variant={isFollowing ? 'secondary' : 'save'}
        size="sm"
        disabled={follow.isPending}
        onPress={() => follow.mutate(true)}
        style={{ minWidth: 96 }}
      />
    </HStack>
  )
}
