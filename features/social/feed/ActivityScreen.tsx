/*
 * Shows a feed of posts below a composer, with chips that choose between two scopes.
 * `ActivityScreen` owns the scope and passes it to `Feed`, which loads the pages, looks up the
 * authors' names and hands each post with its author to a `PostCard`. A player whose suggestions
 * report no network is moved to Discover once and gets people to follow above the feed. New posts
 * go through the write hook from the same folder, not through `Feed`.
 */
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { goBack, ShowMore } from '@quorvex/frame'
import { usePlayerNames, useSuggestions } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Button,
  Chip,
  ContentContainer,
  EmptyState,
  Grid,
  HStack,
  Skeleton,
  spacing,
  Text,
  UncoveredView,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { ScrollView } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { PeopleToFollow } from '../people/PeopleToFollow'
import { socialKeys } from '../socialKeys'
import { Composer } from '../talk/Composer'
import { PostCard } from './PostCard'
import { type FeedScope, useCreatePost, useFeed } from './queries'

/**
 * `as const` keeps each scope a literal type. As plain strings they wouldn't be accepted by
 * `setScope`, which takes a `FeedScope`.
 */
const FEEDS = [
  { scope: 'following', label: 'Following' },
  { scope: 'discover', label: 'Discover' },
] as const

/** The feed: what other players post and trade. */
export function ActivityScreen() {
  const insets = useSafeAreaInsets()
  const paddingBottom = useScrollBottomPadding()
  const post = useCreatePost()
  const [scope, setScope] = useState<FeedScope>('following')
  const [isFindingFriends, setIsFindingFriends] = useState(false)
  const [hasSwitched, setHasSwitched] = useState(false)
  // Compared with `false` on purpose: while the suggestions load the value is undefined, and that
  // mustn't count as following nobody.
  const followsNobody = useSuggestions(5).data?.has_network === false
  // Setting state during render makes React render again before it draws the children, so the
  // Following feed isn't shown first. `hasSwitched` ends the loop after one pass, and it lets the
  // player choose Following later without being sent back.
  if (followsNobody && !hasSwitched) {
    setHasSwitched(true)
    setScope('discover')
  }

  return (
    <ScrollView keyboardShouldPersistTaps="handled">
      <ContentContainer
        width="wide"
        style={{
          gap: spacing.lg,
          paddingTop: insets.top + spacing.lg,
          paddingBottom,
        }}
      >
        <HStack justify="space-between">
          <Text variant="h1" role="heading" aria-level={1}>
            Activity
          </Text>
          <UncoveredView>
            <Button title="Close" variant="link" onPress={() => goBack('/(tabs)/markets')} />
          </UncoveredView>
        </HStack>
        <UncoveredView>
          <HStack gap="sm">
            {FEEDS.map(each => (
              <Chip
                key={each.scope}
                label={each.label}
                selected={each.scope === scope}
                onPress={() => setScope(each.scope)}
              />
            ))}
          </HStack>
        </UncoveredView>
        <Composer
          placeholder="What are you seeing?"
          writeKey={socialKeys.feeds}
          onPost={(body, after) => post.mutate({ body }, after)}
        />
        {/* Following the first friend mustn't close the search for more. */}
        {(followsNobody || isFindingFriends) && (
          <PeopleToFollow limit={5} onFinding={setIsFindingFriends} />
        )}
        <Feed key={scope} scope={scope} />
      </ContentContainer>
    </ScrollView>
  )
}

const EMPTY_TEXTS = {
  following: {
    title: 'Nothing from your network yet',
    description: 'People you follow will show up here when they post.',
  },
  discover: { title: 'Nothing here yet', description: 'Be the first to post.' },
}

function Feed({ scope }: { scope: FeedScope }) {
  const { ready } = useApi()
  const feed = useFeed(scope)
  // Flattens the loaded pages into one list: pages of 20 and 5 posts give 25. A page without items
  // adds nothing, and before the first page the list is empty.
  const posts = (feed.data?.pages ?? []).flatMap(({ items }) => items ?? [])
  const { byId } = usePlayerNames(posts.map(({ author_player_id }) => author_player_id))

  if (feed.isLoadingError) {
    return (
      <EmptyState
        title="Couldn't load activity"
        description="Something went wrong on our end."
        onRetry={feed.refetch}
      />
    )
  }
  // An empty list means "no posts" only after the checks for a failed first load, an unready
  // session and a running load. Moving the empty state above them would show it too early.
  if (!ready || feed.isLoading) return <Skeleton.List count={2} height={80} />
  if (posts.length === 0) {
    return <EmptyState icon="users" {...EMPTY_TEXTS[scope]} />
  }
  return (
    <VStack gap="lg">
      <Grid min={340} maxColumns={3}>
        {posts.map(post => (
          <PostCard
            key={post.post_id}
            post={post}
            author={byId.get(String(post.author_player_id))}
          />
        ))}
      </Grid>
      <ShowMore list={feed} title="Show older" />
    </VStack>
  )
}
