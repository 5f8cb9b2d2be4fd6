/*
 * Loads one parlay by the id in the route and shows either its cards, a skeleton or one of two
 * failure messages. The screen decides between these states, while the inner component fills in
 * defaults for absent parts of the answer and hands them to the cards. Pulling down and the retry
 * button both use the query's own refetch.
 */
import type { ParlayActivity } from '@quorvex/api'
import { useParlayActivity } from '@quorvex/exchange/orders'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { goBack, SubpageHeader } from '@quorvex/frame'
import { isNotFound, usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Badge,
  type BadgeProps,
  ContentContainer,
  EmptyState,
  Skeleton,
  spacing,
  VStack,
} from '@quorvex/ui'
import { useLocalSearchParams } from 'expo-router'
import { RefreshControl, ScrollView } from 'react-native'
import { legsSummary } from './activityBadges'
import { parlayTitle } from './offers'
import { Events, Legs, Positions, StillOpen, Totals } from './ParlayCards'

const FAILED = "Couldn't load this parlay"

/** Shows the status and the history of one of the player's parlays. */
export function ParlayActivityScreen() {
  const { ready, authenticated } = useApi()
  const { id = '' } = useLocalSearchParams<{ id: string }>()
  const { data: activity, error, isPending, refetch } = useParlayActivity(id)
  const refresh = usePullToRefresh(refetch)
  const paddingBottom = useScrollBottomPadding()

  // The order of the cases matters. Loaded data wins over a later error, so a failed refresh
  // doesn't take the parlay off the screen. A pending query shows the skeleton only while the
  // session isn't ready or the player is signed in; signed out, the last case ends the wait. Only
  // errors other than "not found" offer a retry.
  return (
    <ScrollView
      refreshControl={<RefreshControl {...refresh} />}
      contentContainerStyle={{ paddingBottom }}
    >
      <ContentContainer>
        {activity?.parlay ? (
          <Parlay {...activity} />
        ) : isPending && (!ready || authenticated) ? (
          <VStack gap="lg" style={{ paddingTop: spacing.xl }}>
            <Skeleton.Box height={28} width="60%" />
            <Skeleton.Box height={120} />
            <Skeleton.Box height={200} />
          </VStack>
        ) : error && !isNotFound(error) ? (
          <EmptyState title={FAILED} onRetry={refetch} />
        ) : (
          <EmptyState
            icon="triangle-alert"
            title={FAILED}
            description="It may have been removed, or it may not be yours."
            actionLabel="Go back"
            onAction={() => goBack('/portfolio')}
          />
        )}
      </ContentContainer>
    </ScrollView>
  )
}

/**
 * A status that isn't listed here gets the "info" tone, and a parlay without a status gets no
 * badge.
 */
const STATUS_TONES: Record<string, BadgeProps['tone']> = {
  closed: 'positive',
  cancelled: 'neutral',
}

function Parlay({ parlay, legs = [], positions = [], activity = [], totals }: ParlayActivity) {
  // The parlay's own count comes first, so the heading can say 4 legs even if only 3 are listed.
  const { status, leg_count = legs.length } = parlay
  return (
    <VStack gap="lg">
      <SubpageHeader
        title={parlayTitle(parlay)}
        subtitle={legsSummary(legs, parlay)}
        home="/portfolio"
        actions={status && <Badge size="sm" label={status} tone={STATUS_TONES[status] ?? 'info'} />}
        style={{ paddingBottom: 0 }}
      />
      {positions.length > 0 ? (
        <Positions positions={positions} parlay={parlay} />
      ) : (
        <StillOpen parlay={parlay} />
      )}
      <Legs legs={legs} count={leg_count} />
      <Events events={activity} />
      <Totals totals={totals} parlay={parlay} />
    </VStack>
  )
}
