/*
 * Shows who follows a player and whom that player follows, one list at a time. The route gives the
 * player and the first tab, and the screen then keeps the choice in its own state. The chosen list
 * loads page by page, and the names and avatars for its rows are looked up separately by player
 * id. Wording differs when viewers look at their own network.
 */
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { goBack, PauseWhenCovered, ShowMore } from '@quorvex/frame'
import { type PlayerIdentity, usePlayerNames } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Avatar,
  ContentContainer,
  Divider,
  EmptyState,
  HStack,
  LongList,
  PageHeader,
  SegmentedControl,
  Skeleton,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { Link, router, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { Pressable, View } from 'react-native'
import type { FollowList } from '../socialKeys'
import { useFollowList } from './queries'

const LISTS = [
  { value: 'followers', label: 'Followers' },
  { value: 'following', label: 'Following' },
] as const

/**
 * Shared by the rows and their skeletons, so that the layout barely moves when the players arrive.
 */
const ROW_HEIGHT = 52

/** Lists a player's followers, and those whom the player follows. */
export function NetworkScreen() {
  const { player_id, tab } = useLocalSearchParams<{ player_id: string; tab?: string }>()
  const isOwn = useApi().playerId === player_id
  const { isDesktop } = useBreakpoint()
  // The route's tab only sets the first list, and any value but "following" gives the followers.
  // After that the segmented control decides.
  const [which, setWhich] = useState<FollowList>(tab === 'following' ? 'following' : 'followers')
  // The key on PlayerList remounts it on a switch, so neither list inherits the other's scroll
  // position.
  return (
    <ContentContainer style={{ flex: 1 }}>
      <PageHeader
        title={isOwn ? 'Your network' : 'Network'}
        // Narrow windows have a header with a back button.
        onBack={isDesktop ? () => goBack('/(tabs)/markets') : undefined}
        filters={<SegmentedControl options={LISTS} value={which} onChange={setWhich} />}
      />
      <PlayerList key={which} playerId={player_id} which={which} isOwn={isOwn} />
    </ContentContainer>
  )
}

type PlayerListProps = { playerId: string; which: FollowList; isOwn: boolean }

function PlayerList({ playerId, which, isOwn }: PlayerListProps) {
  const list = useFollowList(playerId, which)
  // A page has its players under items or rows. Before the first page arrives this is an empty
  // array.
  const players = (list.data?.pages ?? []).flatMap(({ items, rows }) => items ?? rows ?? [])
  // The list gets byId as extraData, because the names in the rows come from this lookup and can
  // arrive after the players do.
  const { byId, identity } = usePlayerNames(players.map(({ player_id }) => player_id))
  const paddingBottom = useScrollBottomPadding()

  // True only if the first load failed. When a later page or a refetch fails, the players already
  // loaded stay on screen.
  if (list.isLoadingError) {
    return (
      <EmptyState
        title="Couldn't load this list"
        description="Something went wrong on our end."
        onRetry={list.refetch}
      />
    )
  }
  if (list.isPending) return <Skeleton.List count={5} height={ROW_HEIGHT} />
  // Has to come after the checks for failure and loading, since players is empty in those cases
  // too and the page would claim that there is nobody.
  if (players.length === 0) return <EmptyList which={which} isOwn={isOwn} />
  return (
    <View style={{ flex: 1 }}>
      <PauseWhenCovered>
        <LongList
          data={players}
          keyExtractor={({ player_id }) => String(player_id)}
          renderItem={({ item }) => <PlayerRow player={identity(item.player_id)} />}
          extraData={byId}
          ItemSeparatorComponent={Divider}
          ListFooterComponent={
            list.isFetchNextPageError ? (
              <ShowMore list={list} />
            ) : list.isFetchingNextPage ? (
              <Skeleton.Box height={ROW_HEIGHT} />
            ) : undefined
          }
          onEndReachedThreshold={0.4}
          onEndReached={() => {
            // After a failed page, scrolling must not request it again and again. The footer shows
            // ShowMore for that case instead.
            const isLoadingOrFailed = list.isFetchingNextPage || list.isFetchNextPageError
            if (list.hasNextPage && !isLoadingOrFailed) void list.fetchNextPage()
          }}
          contentContainerStyle={{ paddingBottom }}
        />
      </PauseWhenCovered>
    </View>
  )
}

function PlayerRow({ player }: { player: PlayerIdentity }) {
  return (
    <Link push asChild href={{ pathname: '/player/[id]', params: { id: player.playerId } }}>
      <Pressable>
        <HStack style={{ minHeight: ROW_HEIGHT }} paddingY="sm">
          <Avatar uri={player.avatarUrl} name={player.name} size={36} />
          <VStack flex={1} gap="none">
            <Text variant="bodyMedium" numberOfLines={1}>
              {player.name}
            </Text>
            {player.username && (
              <Text variant="caption" color="textSecondary" numberOfLines={1}>
                {`@${player.username}`}
              </Text>
            )}
          </VStack>
        </HStack>
      </Pressable>
    </Link>
  )
}

/**
 * The viewer's own empty lists say how to fill them, while those of other players just state the
 * fact.
 */
function EmptyList({ which, isOwn }: { which: FollowList; isOwn: boolean }) {
  if (which === 'followers') {
    return (
      <EmptyState
        icon="users"
        title="No followers yet"
        description={
          isOwn ? 'People who follow you will show up here.' : 'Nobody follows this player yet.'
        }
      />
    )
  }
  // Without a label for other players, only the viewer's own list suggests finding people.
  return (
    <EmptyState
      icon="users"
      title="Not following anyone yet"
      description={
        isOwn
          ? 'Follow a few people and their trades show up in your Activity.'
          : 'This player does not follow anyone yet.'
      }
      actionLabel={isOwn ? 'Find people' : undefined}
      onAction={() => router.push('/activity')}
    />
  )
}
