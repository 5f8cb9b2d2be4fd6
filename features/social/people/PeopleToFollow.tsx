import type { FollowSuggestion } from '@quorvex/api'
import { type PlayerIdentity, usePlayerNames, useSuggestions } from '@quorvex/frame/player'
import { Avatar, Card, Divider, HStack, Skeleton, Text, VStack } from '@quorvex/ui'
import { Fragment, useState } from 'react'
import { FindFriendsRow } from './contacts/FindFriendsRow'
import { FollowButton } from './FollowButton'
import { PlayerLink } from './PlayerLink'
import { activityWords } from './words'

/** Players who traded this week. Those shown stay while the player chooses among them. */
export function PeopleToFollow({ limit = 5 }: { limit?: number }) {
  const { data, isPending } = useSuggestions(limit)
  // Each follow brings other suggestions: under the finger they would change places.
  const [offered, setOffered] = useState<FollowSuggestion[]>()
  if (!offered && data) setOffered(data.suggestions ?? [])
  const { byId } = usePlayerNames((offered ?? []).map(({ player_id }) => player_id))

  if (isPending) {
    return (
      <Card>
        <Skeleton.List count={2} height={44} />
      </Card>
    )
  }
  if (!offered?.length) {
    return (
      <Card tone="sunken" gap="sm">
        <Text variant="bodyMedium">Nobody to suggest yet</Text>
        <Text variant="caption" color="textSecondary">
          Suggestions come from people who traded this week. Check back after the next slate of
          games.
        </Text>
        <FindFriendsRow />
      </Card>
    )
  }
  return (
    <Card title="People to follow">
      <Text variant="caption" color="textSecondary">
        Active this week
      </Text>
      {offered.map(suggestion => (
        <Fragment key={suggestion.player_id}>
          <SuggestionRow suggestion={suggestion} player={byId.get(String(suggestion.player_id))} />
          <Divider />
        </Fragment>
      ))}
      <FindFriendsRow />
    </Card>
  )
}

type SuggestionRowProps = { suggestion: FollowSuggestion; player: PlayerIdentity | undefined }

function SuggestionRow({ suggestion, player }: SuggestionRowProps) {
  const { player_id } = suggestion
  const name = player?.name ?? 'Player'
  return (
    <HStack paddingY="md">
      <Avatar uri={player?.avatarUrl} name={name} size={32} />
      <VStack flex={1} style={{ gap: 2 }}>
        <PlayerLink playerId={player_id} name={name} />
        <Text variant="caption" color="textSecondary">
          {activityWords(suggestion)}
        </Text>
      </VStack>
      <FollowButton playerId={player_id} size="sm" />
    </HStack>
  )
}
