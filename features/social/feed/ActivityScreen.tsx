import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { goBack, ShowMore, signInFor, useSideAnswer } from '@quorvex/frame'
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
import { type ReactNode, useState } from 'react'
import { ScrollView } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { PeopleToFollow } from '../people/PeopleToFollow'
import { Composer } from '../talk/Composer'
import { PostCard } from './PostCard'
import { type FeedScope, useCreatePost, useFeed } from './queries'

const SCOPES = [
  { scope: 'following', label: 'Following' },
  { scope: 'discover', label: 'Discover' },
] as const

/** What other players write and trade. */
export function ActivityScreen() {
  const { authenticated } = useApi()
  const insets = useSafeAreaInsets()
  const paddingBottom = useScrollBottomPadding()
  const post = useCreatePost()
  const written = useState('')
  const [chosenScope, setChosenScope] = useState<FeedScope>()
  const network = useSuggestions(5)
  // As it was on arrival: the people to follow stay while the player follows the first of them.
  const [isAlone, setIsAlone] = useState<boolean>()
  if (authenticated && isAlone === undefined && network.isFetched) {
    setIsAlone(network.data?.has_network === false)
  }
  const answer = useSideAnswer(network)
  const startsAlone = isAlone && answer === 'here'
  const scope = chosenScope ?? (startsAlone ? 'discover' : 'following')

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
            {SCOPES.map(each => (
              <Chip
                key={each.scope}
                label={each.label}
                selected={each.scope === scope}
                onPress={() => setChosenScope(each.scope)}
              />
            ))}
          </HStack>
        </UncoveredView>
        <Composer
          written={written}
          placeholder="What are you seeing?"
          isPosting={post.isPending}
          onPost={(body, onSuccess) => post.mutate({ body }, { onSuccess })}
        />
        {startsAlone && <PeopleToFollow limit={5} />}
        <Feed key={scope} scope={scope} hasPlace={answer !== 'awaited'}>
          {isAlone && answer === 'late' && <PeopleToFollow limit={5} />}
        </Feed>
      </ContentContainer>
    </ScrollView>
  )
}

const NOTHING = {
  following: {
    title: 'Nothing from your network yet',
    description: 'People you follow will show up here when they post.',
  },
  discover: { title: 'Nothing here yet', description: 'Be the first to post.' },
}

type FeedProps = {
  scope: FeedScope
  /** It is known which feed comes first, and whether people to follow stand above it. */
  hasPlace: boolean
  /** What helps whoever finds nothing there. */
  children: ReactNode
}

function Feed({ scope, hasPlace, children }: FeedProps) {
  const { ready, authenticated } = useApi()
  const feed = useFeed(scope)
  const posts = (feed.data?.pages ?? []).flatMap(({ items }) => items ?? [])
  const { byId } = usePlayerNames(posts.map(({ author_player_id }) => author_player_id))

  if (ready && !authenticated) {
    return (
      <EmptyState
        icon="users"
        title="Sign in to see activity"
        description="What players write and trade shows up here."
        actionLabel="Sign in"
        onAction={() => signInFor('/activity')}
      />
    )
  }
  if (feed.isLoadingError) {
    return (
      <EmptyState
        title="Couldn't load activity"
        description="Something went wrong on our end."
        onRetry={feed.refetch}
      />
    )
  }
  if (feed.isPending || !hasPlace) return <Skeleton.List count={2} height={80} />
  if (posts.length === 0) {
    return (
      <>
        <EmptyState icon="users" {...NOTHING[scope]} />
        {children}
      </>
    )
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
