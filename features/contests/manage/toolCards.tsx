/** Organiser tools that only some types of contest have. Each card is visible while its tool can be used. */

import type { CalcuttaDetail, EngagementDetail } from '@quorvex/api'
import { money, useCalcuttaAuctionControl, useGradeEngagement } from '@quorvex/exchange/engagements'
import { Announced } from '@quorvex/platform/Announced'
import { Card, Text } from '@quorvex/ui'
import { Failure } from '../Failure'
import { CloseAuction } from '../play/squares/CloseAuction'
import { availableTools } from './availableTools'
import { ToolButton } from './ToolButton'

type ToolProps = { contest: EngagementDetail }

/**
 * At most one of the two buttons shows, because starting requires a status other than
 * 'in_progress' and closing requires exactly that one. Both use the same mutation, so they share
 * its pending state and its error. Closing asks for confirmation only while no item has a bid: a
 * single `current_bid` above zero is enough to skip the dialog.
 */
export function AuctionCard({ contest }: ToolProps) {
  const { engagement_key } = contest.engagement
  // The cast holds for calcutta contests only. For others `items` falls back to an empty list, and
  // without an `auction_status` neither tool is offered, so the card returns null below.
  const { items = [] } = contest.detail as CalcuttaDetail
  const { startAuction, closeAuction } = availableTools(contest)
  const control = useCalcuttaAuctionControl()
  if (!startAuction && !closeAuction) return null
  return (
    <Card title="Auction" gap="md">
      <Text variant="caption" color="textSecondary">
        Items only become biddable once the auction starts, and rounds can't be resolved until it's
        closed.
      </Text>
      {startAuction && (
        <ToolButton
          title="Start auction"
          loading={control.isPending}
          onPress={() => control.mutate({ engagement_key, action: 'start' })}
        />
      )}
      {closeAuction && (
        <ToolButton
          title="Close auction"
          loading={control.isPending}
          confirmation={
            !items.some(({ current_bid }) => current_bid) && {
              title: 'Close the auction without a bid?',
              message: 'With nothing sold there is nothing to play for. This cannot be undone.',
              confirmLabel: 'Close auction',
            }
          }
          onPress={() => control.mutate({ engagement_key, action: 'close' })}
        />
      )}
      <Failure error={control.error} variant="caption" />
    </Card>
  )
}

export function CloseBoardCard({ contest }: ToolProps) {
  // `closeBoard` is true only for squares contests, which is what makes the cast further down
  // valid. Keep this check before it.
  if (!availableTools(contest).closeBoard) return null
  return (
    <Card title="Board" gap="md">
      <Text variant="caption" color="textSecondary">
        This board has no auction end time, so the digits won't be drawn for it automatically.
        Closing the auction draws them and fixes the pot. It cannot be undone, and squares can't be
        bought afterwards.
      </Text>
      <CloseAuction contest={contest as EngagementDetail<'squares'>} />
    </Card>
  )
}

/** Stays visible after grading, so that the organiser can read what was paid out. */
export function GradingCard({ contest }: ToolProps) {
  const { engagement_key, market_type, status } = contest.engagement
  // Grading while the status is 'open' is possible only for polls, so they alone can reach the
  // confirmation below. Contests that are already locked are graded at the first press.
  const canGrade = availableTools(contest).grade
  const grade = useGradeEngagement()
  // The defaults cover the time before an answer exists. If `settled` is false it is filtered out
  // of the result line, which then reads 'Pot $40.00 · paid $40.00' for a pot and payout of 40.
  const { pot = 0, paid = 0, settled } = grade.data ?? {}
  // Once the contest is settled `canGrade` turns false, and only the mutation's own data keeps the
  // card visible. That data belongs to this mounted card, so a settled contest opened afresh shows
  // no card.
  if (!canGrade && !grade.data) return null
  return (
    <Card title="Grade & settle" gap="md">
      <Text variant="caption" color="textSecondary">
        Settlement refuses to complete if the payouts don't balance against the pot.
      </Text>
      {canGrade && (
        <ToolButton
          title="Grade now"
          loading={grade.isPending}
          confirmation={
            status === 'open' && {
              title: 'Settle while entries are open?',
              message: 'Nobody can join or answer once it is settled. This cannot be undone.',
              confirmLabel: 'Grade now',
            }
          }
          onPress={() => grade.mutate(engagement_key)}
          testID="grade-contest"
        />
      )}
      {grade.data && (
        <Announced>
          <Text variant="caption" color="positive">
            {[
              `Pot ${money(pot, market_type)}`,
              `paid ${money(paid, market_type)}`,
              settled && 'settled',
            ]
              .filter(Boolean)
              .join(' · ')}
          </Text>
        </Announced>
      )}
      <Failure error={grade.error} variant="caption" />
    </Card>
  )
}
