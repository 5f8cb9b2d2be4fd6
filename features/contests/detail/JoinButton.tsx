import type { EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, isFull, money, useJoinEngagement } from '@quorvex/exchange/engagements'
import { MoneyGate } from '@quorvex/exchange/gate'
import { useWhatPays } from '@quorvex/frame/player'
import { Button, Text, VStack } from '@quorvex/ui'
import { joinCost } from './entering'

export function JoinButton({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_key, market_type = 'FOR_MONEY' } = engagement
  const paidFrom = useWhatPays(market_type)
  const join = useJoinEngagement()
  const { cost, escrowNote } = joinCost(engagement)
  if (isFull(engagement) && !join.isPending) {
    return (
      <Button title="This contest is full" size="lg" fullWidth disabled testID="join-contest" />
    )
  }
  return (
    <VStack gap="sm">
      <MoneyGate
        amount={cost}
        marketType={market_type}
        commitLabel={cost > 0 ? `Join · ${money(cost, market_type)}` : 'Join contest'}
        loading={join.isPending}
        testID="join-contest"
        onCommit={() =>
          join.mutate({ engagement_key, cost, paidFrom, options: defaultJoinOptions(engagement) })
        }
      />
      {escrowNote && (
        <Text variant="caption" color="textSecondary" align="center">
          {escrowNote}
        </Text>
      )}
    </VStack>
  )
}
