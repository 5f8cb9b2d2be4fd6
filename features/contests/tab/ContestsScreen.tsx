/*
 * Shows one of four segments in a single long grid: the player's running contests, finished ones,
 * public ones to join, or invitations. The chosen segment and type filter live in Contests and
 * decide which read feeds the rows, what pull-to-refresh reloads and which text an empty list
 * gets. Cards, invitations and a code that was found all open a contest through goToContest.
 */
import type { EngagementType } from '@quorvex/api'
import {
  useDiscoverEngagements,
  useEngagementInvites,
  useMyEngagements,
} from '@quorvex/exchange/engagements'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PauseWhenCovered, SignInFirst, useAfterInteractions } from '@quorvex/frame'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Button,
  KeepState,
  LongGrid,
  PageHeader,
  SegmentedControl,
  spacing,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { useState } from 'react'
import { goToContest } from '../contestLinks'
import { EngagementCard } from './EngagementCard'
import {
  type EmptyListText,
  EngagementListSkeleton,
  EngagementListStatus,
} from './EngagementListStatus'
import { InviteCodeEntry } from './InviteCodeEntry'
import { InvitesList } from './InvitesList'

type Segment = 'mine' | 'history' | 'discover' | 'invites'

/**
 * 'all' exists only on this screen. It is turned into undefined before it reaches a read.
 */
type TypeFilter = EngagementType | 'all'

/** In display order. */
const TYPE_FILTERS: Record<TypeFilter, string> = {
  all: 'All',
  competition: "Pick'em",
  bracket: 'Brackets',
  squares: 'Squares',
  calcutta: 'Calcuttas',
  flash: 'Flash',
  poll: 'Trivia',
}

/** The player's contests, and those that they could join. */
export function ContestsScreen() {
  // Contests is a component of its own so that its reads start only when SignInFirst renders it.
  return (
    <SignInFirst
      icon="trophy"
      title="Contests"
      description="Sign in to join pools, brackets, squares and calcuttas — or start your own."
    >
      <Contests />
    </SignInFirst>
  )
}

function Contests() {
  const { authenticated } = useApi()
  // While this is false the grid gets no rows and a skeleton is shown, even if the data is already
  // there, so the cards aren't drawn during the transition.
  const isTransitionDone = useAfterInteractions()
  const [segment, setSegment] = useState<Segment>('mine')
  // Shared by the three contest lists and kept here, so the choice survives a visit to Invites,
  // where the filter is hidden.
  const [typeFilter, setTypeFilter] = useState<TypeFilter>('all')
  // One chosen type becomes a list of one: 'flash' gives ['flash'].
  const types = typeFilter === 'all' ? undefined : [typeFilter]
  // Read in every segment, because the segmented control shows the number of invitations.
  const invites = useEngagementInvites()
  // Hooks have to run on every render in the same order, so all three are called whichever segment
  // is shown. History is told through its last argument whether its segment is the chosen one.
  const lists = {
    mine: useMyEngagements('active', types),
    history: useMyEngagements('history', types, segment === 'history'),
    discover: useDiscoverEngagements('public', { types, include_live: true }),
  }
  // Pulling to refresh reloads this read only, not the other segments.
  const shown = segment === 'invites' ? invites : lists[segment]
  const { refreshing, onRefresh } = usePullToRefresh(shown.refetch)
  const paddingBottom = useScrollBottomPadding()
  // Used by the header's button and by the empty Discover list. Without a session it leads to the
  // sign-in page instead.
  const create = () => router.push(authenticated ? '/contests/create' : '/(auth)/sign-in')

  // Invites is left out because InvitesList has its own empty text. The Exclude makes the compiler
  // ask for a text here when a segment is added.
  const empty: Record<Exclude<Segment, 'invites'>, EmptyListText> = {
    mine: {
      title: "You're not in any contests yet",
      description: 'Join one from Discover, or create your own and invite friends.',
      actionLabel: 'Browse contests',
      // Stays on this screen and only switches the segment, so the type filter remains as it was.
      onAction: () => setSegment('discover'),
    },
    history: {
      title: 'No finished contests yet',
      description:
        'Contests you have played show up here once they settle, with their final standings.',
    },
    discover: {
      title: 'Nothing open right now',
      description: 'Check back soon, or create a contest and invite people to it.',
      actionLabel: 'Create a contest',
      onAction: create,
    },
  }

  // The type filter is left out for Invites, because that read doesn't take types. The code entry
  // belongs to Discover alone.
  const header = (
    <VStack gap="lg" style={{ paddingTop: spacing.lg }}>
      <PageHeader
        style={{ paddingTop: 0, paddingBottom: 0 }}
        subtitle="Pools, brackets, squares, calcuttas & flash markets"
        actions={
          <Button
            title="Create"
            size="sm"
            variant="secondary"
            leftIcon="plus"
            onPress={create}
            testID="create-engagement"
          />
        }
        filters={
          <VStack gap="md">
            <SegmentedControl
              options={[
                { value: 'mine', label: 'My contests' },
                { value: 'history', label: 'History' },
                { value: 'discover', label: 'Discover' },
                { value: 'invites', label: 'Invites', count: invites.data?.length },
              ]}
              value={segment}
              onChange={setSegment}
            />
            {segment !== 'invites' && (
              <SegmentedControl
                options={Object.entries(TYPE_FILTERS).map(([type, label]) => ({
                  value: type as TypeFilter,
                  label,
                }))}
                value={typeFilter}
                onChange={setTypeFilter}
              />
            )}
          </VStack>
        }
      />
      <KeepState isShown={segment === 'discover'}>
        <InviteCodeEntry onFound={goToContest} />
      </KeepState>
    </VStack>
  )
  // Invites never become rows: that segment passes an empty array and draws its whole list as the
  // placeholder. In the other segments the placeholder covers loading, failure and emptiness, and
  // a read without data yet counts as no rows.
  return (
    <PauseWhenCovered>
      <LongGrid
        rows={isTransitionDone && segment !== 'invites' ? (lists[segment].data ?? []) : []}
        keyOf={({ engagement_key }) => engagement_key}
        renderRow={engagement => <EngagementCard engagement={engagement} onAction={goToContest} />}
        header={header}
        placeholder={
          !isTransitionDone ? (
            <EngagementListSkeleton count={segment === 'invites' ? 2 : undefined} />
          ) : segment === 'invites' ? (
            <InvitesList invites={invites} onOpen={goToContest} />
          ) : (
            <EngagementListStatus list={lists[segment]} empty={empty[segment]} />
          )
        }
        width="wide"
        refreshing={refreshing}
        onRefresh={onRefresh}
        paddingBottom={paddingBottom}
      />
    </PauseWhenCovered>
  )
}
