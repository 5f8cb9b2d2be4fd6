/*
 * Gives the organiser the controls that move a contest along: editing its details, inviting,
 * activating, running an auction and grading. The type of contest decides which cards appear. Each
 * group of actions has its own mutation, which drives the loading state of its buttons and the
 * error text beneath them, so a failure shows up in the card where it happened.
 */
import type { CalcuttaDetail, EngagementDetail, EngagementRecord } from '@quorvex/api'
import {
  engagementIdOf,
  money,
  useActivateEngagement,
  useCalcuttaAuctionControl,
  useCloseSquaresAuction,
  useGradeEngagement,
} from '@quorvex/exchange/engagements'
import { errorMessage } from '@quorvex/frame/queries'
import { Button, Card, HStack, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { ContestDetailsCard } from './ContestDetailsCard'
import { InviteSheet } from './InviteSheet'

type ManageProps = { engagement: EngagementRecord }

/** What the organiser alone can do. */
export function ManagePanel({ contest }: { contest: EngagementDetail }) {
  // The type of `detail` depends on `engagement_type`. The cast to `CalcuttaDetail` holds just
  // behind the check for "calcutta", so the two must stay together.
  const { engagement, detail } = contest
  const { engagement_key, engagement_type } = engagement
  // The `key` gives the details card fresh state for another contest. Squares get their own card
  // in place of grading; a calcutta gets the auction card as well as grading.
  return (
    <VStack gap="lg">
      <ContestDetailsCard key={engagement_key} engagement={engagement} />
      <Organizer engagement={engagement} />
      {engagement_type === 'calcutta' && (
        <CalcuttaAdmin engagement={engagement} detail={detail as CalcuttaDetail} />
      )}
      {engagement_type === 'squares' ? (
        <SquaresAdmin engagement={engagement} />
      ) : (
        <Grading engagement={engagement} />
      )}
    </VStack>
  )
}

/**
 * The invite code can be selected for copying. "Activate" shows for drafts alone, and disappears
 * once the contest's status has changed.
 */
function Organizer({ engagement }: ManageProps) {
  const { engagement_key, invite_code, status } = engagement
  const activate = useActivateEngagement()
  const [isInviting, setIsInviting] = useState(false)
  return (
    <Card title="Organizer" gap="md">
      {invite_code && (
        <VStack gap="xs">
          <Text variant="caption" color="textSecondary">
            Invite code
          </Text>
          <Text variant="h2" numeric selectable>
            {invite_code}
          </Text>
        </VStack>
      )}
      <HStack gap="sm">
        <Button title="Invite players" size="sm" onPress={() => setIsInviting(true)} />
        {status === 'draft' && (
          <Button
            title="Activate"
            size="sm"
            loading={activate.isPending}
            onPress={() => activate.mutate(engagement_key)}
          />
        )}
      </HStack>
      <Failure error={activate.error} />
      <InviteSheet
        engagementKey={engagement_key}
        visible={isInviting}
        onClose={() => setIsInviting(false)}
      />
    </Card>
  )
}

/**
 * Both auction buttons depend on two statuses: that of the contest and that of its auction.
 */
function CalcuttaAdmin({ engagement, detail }: ManageProps & { detail: CalcuttaDetail }) {
  const { engagement_key, status } = engagement
  const { auction_status: auction } = detail
  // Without an `auction_status`, neither button can be pressed.
  const isOver = !auction
  // An open contest whose auction is "in_progress" can't start it again but can close it. In a
  // draft, both buttons are disabled.
  const canStart = status === 'open' && !isOver && auction !== 'in_progress'
  // One mutation serves both actions. While either runs, both buttons show as loading, so a start
  // and a close can't be sent from here at the same time, and one error text is enough.
  const control = useCalcuttaAuctionControl()
  const button = (title: string, action: 'start' | 'close', isPossible: boolean) => (
    <Button
      title={title}
      variant="secondary"
      disabled={!isPossible}
      loading={control.isPending}
      onPress={() => control.mutate({ engagement_key, action })}
    />
  )
  return (
    <Card title="Auction" gap="md">
      <Text variant="caption" color="textSecondary">
        Items only become biddable once the auction starts, and rounds can't be resolved until it's
        closed.
      </Text>
      <HStack gap="sm">
        {button('Start auction', 'start', canStart)}
        {button('Close auction', 'close', !isOver && status !== 'draft')}
      </HStack>
      <Failure error={control.error} />
    </Card>
  )
}

/** Only for a board that nothing else closes. */
function SquaresAdmin({ engagement }: ManageProps) {
  // The hook has to stay above the early return, because React needs the same hooks in the same
  // order on each render.
  const close = useCloseSquaresAuction()
  // A board with a closing time gets no card, and neither does one that isn't open, which includes
  // a board that has been closed already.
  if (engagement.status !== 'open' || engagement.close_datetime) return null
  return (
    <Card title="Board" gap="md">
      <Text variant="caption" color="textSecondary">
        This board has no auction end time, so the digits won't be drawn for it automatically.
        Closing the auction draws them and fixes the pot. It cannot be undone, and squares can't be
        bought afterwards.
      </Text>
      <Button
        title="Close auction & draw digits"
        variant="secondary"
        loading={close.isPending}
        onPress={() => close.mutate(engagementIdOf(engagement))}
      />
      <Failure error={close.error} />
    </Card>
  )
}

/**
 * The result line comes from the answer to the last grading, not from the contest, so it is gone
 * after the panel is mounted again.
 */
function Grading({ engagement: { engagement_key, market_type } }: ManageProps) {
  const grade = useGradeEngagement()
  // Before the first answer there is no data, and the defaults keep the destructuring from
  // failing. With a pot and payouts of 100, the line reads "Pot $100.00 · paid $100.00", and
  // "settled" is added just when the answer says so.
  const { pot = 0, paid = 0, settled } = grade.data ?? {}
  return (
    <Card title="Grade & settle" gap="md">
      <Text variant="caption" color="textSecondary">
        Settlement refuses to complete if the payouts don't balance against the pot.
      </Text>
      <Button
        title="Grade now"
        variant="secondary"
        loading={grade.isPending}
        onPress={() => grade.mutate({ engagement_key })}
        testID="grade-contest"
      />
      {grade.data && (
        <Text variant="caption" color="positive">
          {`Pot ${money(pot, market_type)} · paid ${money(paid, market_type)}${settled ? ' · settled' : ''}`}
        </Text>
      )}
      <Failure error={grade.error} />
    </Card>
  )
}

/**
 * Takes a mutation's `error` as it is, where null means that nothing has failed.
 */
function Failure({ error }: { error: Error | null }) {
  if (!error) return null
  return (
    <Text variant="caption" color="negative">
      {errorMessage(error)}
    </Text>
  )
}
