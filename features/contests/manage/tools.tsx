/** What organisers do to a contest of some kinds only: the contest page's table says which. */

import {
  engagementIdOf,
  money,
  useCloseCalcuttaAuction,
  useGradeEngagement,
  useStartCalcuttaAuction,
} from '@quorvex/exchange/engagements'
import { Button, Card, HStack, Text } from '@quorvex/ui'
import type { ToolProps } from '../play/playProps'
import { CloseAuction } from '../play/squares/CloseAuction'
import { Failure } from './Failure'

const LEFT = { alignSelf: 'flex-start' } as const

export function Auction({ contest }: ToolProps<'calcutta'>) {
  const { engagement, detail } = contest
  const { engagement_key, status } = engagement
  const { auction_status: auction } = detail
  const isOver = !auction
  const canStart = status === 'open' && !isOver && auction !== 'in_progress'
  const start = useStartCalcuttaAuction()
  const close = useCloseCalcuttaAuction()
  return (
    <Card title="Auction" gap="md">
      <Text variant="caption" color="textSecondary">
        Items only become biddable once the auction starts, and rounds can't be resolved until it's
        closed.
      </Text>
      <HStack gap="sm">
        <Button
          title="Start auction"
          variant="secondary"
          disabled={!canStart}
          loading={start.isPending}
          onPress={() => start.mutate(engagement_key)}
        />
        <Button
          title="Close auction"
          variant="secondary"
          disabled={isOver || status === 'draft'}
          loading={close.isPending}
          onPress={() => close.mutate(engagement_key)}
        />
      </HStack>
      <Failure error={start.error} />
      <Failure error={close.error} />
    </Card>
  )
}

/** Only for a board that nothing else closes. */
export function BoardClosing({ contest }: ToolProps<'squares'>) {
  const { engagement } = contest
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

export function Grading({ contest }: ToolProps) {
  const { engagement_key, market_type, status } = contest.engagement
  const grade = useGradeEngagement()
  const { pot = 0, paid = 0, settled } = grade.data ?? {}
  const isGoingOn = status === 'open' || status === 'locked'
  return (
    <Card title="Grade & settle" gap="md">
      <Text variant="caption" color="textSecondary">
        Settlement refuses to complete if the payouts don't balance against the pot.
      </Text>
      <Button
        title="Grade now"
        variant="secondary"
        style={LEFT}
        disabled={status === 'draft'}
        loading={grade.isPending}
        onPress={() => grade.mutate({ engagement_key })}
        testID="grade-contest"
      />
      {grade.data && (settled || isGoingOn) && (
        <Text variant="caption" color="positive">
          {[
            `Pot ${money(pot, market_type)}`,
            `paid ${money(paid, market_type)}`,
            settled && 'settled',
            !settled && paid === 0 && 'not everything is decided yet',
          ]
            .filter(Boolean)
            .join(' · ')}
        </Text>
      )}
      <Failure error={grade.error} />
    </Card>
  )
}
