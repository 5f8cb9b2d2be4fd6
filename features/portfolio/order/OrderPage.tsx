/*
 * Lays out the page of a loaded order, with the details and actions in one column and the activity
 * in another. The order state is derived once from the order, its entry and its contest, and the
 * card, sales, tips and actions all read from it, so they can't disagree. The page also keeps the
 * game live and records what the activity shows the player has experienced.
 */
import type { ActivityOrder, OrderActivity } from '@quorvex/api'
import { useLiveGames } from '@quorvex/exchange/board'
import { PrimerSlot, useRecordEvidence } from '@quorvex/features/guidance'
import { OrderSharing } from '@quorvex/features/social'
import { Card, SectionHeader, useBreakpoint, VStack } from '@quorvex/ui'
import { Stack } from 'expo-router'
import { useEffect } from 'react'
import { ActivityTimeline } from './ActivityTimeline'
import { OpponentCard } from './OpponentCard'
import { OrderActions } from './OrderActions'
import { OrderCard } from './OrderCard'
import { OrderGameHeader } from './OrderGameHeader'
import { evidenceIn, orderStateOf } from './orderState'
import { tipsFor } from './tips'
import { WorkingSales } from './WorkingSales'

/**
 * The requested ID is separate from the order, because the URL may name a sale of the position. It
 * is only used to mark that sale in the list.
 */
export function OrderPage({
  order,
  entry,
  contest,
  activity = [],
  requested_order_id,
}: OrderActivity & { order: ActivityOrder }) {
  const { isMobile } = useBreakpoint()
  const state = orderStateOf(order, { entry, contest })
  // The hook has to run on every render, so without a contest it gets an empty list.
  useLiveGames(contest ? [contest] : [])
  const recordEvidence = useRecordEvidence()
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs whenever the activity changes
  useEffect(() => recordEvidence(evidenceIn(activity)), [activity])

  // On wide screens both columns get equal shares of the row. A minimum width of 0 lets a column
  // become narrower than its content, so a long title can't push the other column aside.
  const column = isMobile ? undefined : { flex: 1, minWidth: 0 }
  return (
    // Both layouts use the same component. Otherwise rotating the phone would remount the page and lose its
    // state.
    <VStack gap="lg" style={!isMobile && { flexDirection: 'row', alignItems: 'flex-start' }}>
      <Stack.Screen options={{ title: order.title }} />
      <VStack gap="lg" style={column}>
        <OrderGameHeader contest={contest} />
        <OrderCard order={order} entry={entry} state={state} activity={activity} />
        <OpponentCard order={order} />
        <WorkingSales
          title={order.title}
          sales={state.workingSales}
          requestedId={requested_order_id}
          marketType={entry?.market_type ?? order.market_type}
        />
        <PrimerSlot items={tipsFor(order, state)} />
        <OrderSharing order={order} />
        <OrderActions order={order} entry={entry} contest={contest} state={state} />
      </VStack>
      <VStack gap="sm" style={column}>
        <SectionHeader title="Activity" />
        <Card>
          <ActivityTimeline events={activity} />
        </Card>
      </VStack>
    </VStack>
  )
}
