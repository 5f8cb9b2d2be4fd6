/** What organisers do to a contest of some kinds only: the contest page's table says which. */

import {
  engagementIdOf,
  money,
  useCalcuttaAuctionControl,
  useCloseSquaresAuction,
  useGradeEngagement,
} from '@quorvex/exchange/engagements'
import { Button, Card, HStack, Text } from '@quorvex/ui'
import type { ToolProps } from '../play/playProps'
import { Failure } from './Failure'

const LEFT = { alignSelf: 'flex-start' } as const

export function Auction({ contest: { engagement, detail } }: ToolProps<'calcutta'>) {
  const { engagement_key, status } = engagement
  const { auction_status: auction } = detail
  const isOver = !auction
  const canStart = status === 'open' && !isOver && auction !== 'in_progress'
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
export function BoardClosing({ contest: { engagement } }: ToolProps) {
  const close = useCloseSquaresAuction()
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
        style={LEFT}
        loading={close.isPending}
        onPress={() => close.mutate(engagementIdOf(engagement))}
      />
      <Failure error={close.error} />
    </Card>
  )
}

export function Grading({ contest }: ToolProps) {
  const { engagement_key, market_type } = contest.engagement
  const grade = useGradeEngagement()
  const { pot = 0, paid = 0, settled } = grade.data ?? {}
  return (
    <Card title="Grade & settle" gap="md">
      <Text variant="caption" color="textSecondary">
        Settlement refuses to complete if the payouts don't balance against the pot.
      </Text>
      <Button
        title="Grade now"
        variant="secondary"
        style={LEFT}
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
