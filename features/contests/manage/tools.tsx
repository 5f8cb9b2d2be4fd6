/** What organisers do to a contest of some kinds only: the contest page's table says which. */

import {
  engagementIdOf,
  money,
  useCalcuttaAuctionControl,
  useGradeEngagement,
} from '@quorvex/exchange/engagements'
import { Announced } from '@quorvex/platform/Announced'
import { Button, Card, HStack, Text } from '@quorvex/ui'
import { Failure } from '../Failure'
import type { ToolProps } from '../play/playProps'
import { CloseAuction } from '../play/squares/CloseAuction'

/**
 * Both buttons share one mutation and differ only in the action they send, so while either is
 * pending both show as loading, and an error from either appears in the one Failure line. Neither
 * button looks at the contest's status: the order, start before close, is left to the organiser.
 */
export function Auction({ contest }: ToolProps<'calcutta'>) {
  const { engagement_key } = contest.engagement
  const control = useCalcuttaAuctionControl()
  return (
    <Card title="Auction" gap="md">
      <Text variant="caption" color="textSecondary">
        Items only become biddable once the auction starts, and rounds can't be resolved until it's
        closed.
      </Text>
      <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
        <Button
          title="Start auction"
          variant="secondary"
          loading={control.isPending}
          onPress={() => control.mutate({ engagement_key, action: 'start' })}
        />
        <Button
          title="Close auction"
          variant="secondary"
          loading={control.isPending}
          onPress={() => control.mutate({ engagement_key, action: 'close' })}
        />
      </HStack>
      <Failure error={control.error} variant="caption" />
    </Card>
  )
}

/** Only for a board that nothing else closes. */
export function BoardClosing({ contest }: ToolProps<'squares'>) {
  const { engagement } = contest
  // Two cases leave the card out: a status other than "open", and a board that has a closing time.
  // A null, missing or empty close_datetime counts as having none, so the card shows for an open
  // board with any of these.
  if (engagement.status !== 'open' || engagement.close_datetime) return null
  return (
    <Card title="Board" gap="md">
      <Text variant="caption" color="textSecondary">
        This board has no auction end time, so the digits won't be drawn for it automatically.
        Closing the auction draws them and fixes the pot. It cannot be undone, and squares can't be
        bought afterwards.
      </Text>
      <CloseAuction board_id={engagementIdOf(engagement)} />
    </Card>
  )
}

/**
 * The figures come from the grading call's own result and not from the contest, so they appear
 * only after "Grade now" has returned data in this card.
 */
export function Grading({ contest }: ToolProps) {
  const { engagement_key, market_type } = contest.engagement
  const grade = useGradeEngagement()
  // Until a result arrives grade.data is undefined, and the empty object keeps the destructuring
  // from throwing. The zeros stand in for undefined amounts only, not for null. Without a default,
  // settled may stay undefined, and filter(Boolean) then drops it: the line ends after the paid
  // amount, with no trailing separator.
  const { pot = 0, paid = 0, settled } = grade.data ?? {}
  return (
    <Card title="Grade & settle" gap="md">
      <Text variant="caption" color="textSecondary">
        Settlement refuses to complete if the payouts don't balance against the pot.
      </Text>
      <Button
        title="Grade now"
        variant="secondary"
        style={{ alignSelf: 'flex-start' }}
        loading={grade.isPending}
        onPress={() => grade.mutate(engagement_key)}
        testID="grade-contest"
      />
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
