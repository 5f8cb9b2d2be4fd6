import type { EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, money, potFor, useJoinEngagement } from '@quorvex/exchange/engagements'
import { MoneyGate } from '@quorvex/exchange/gate'
import { useRecordEvidence } from '@quorvex/features/guidance'
import { useActiveBalance } from '@quorvex/frame/player'
import { Text, VStack } from '@quorvex/ui'
import { joinCost } from './entering'

export function JoinButton({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_key, market_type = 'FOR_MONEY', title } = engagement
  const balance = useActiveBalance()
  const join = useJoinEngagement()
  const recordEvidence = useRecordEvidence()
  const { cost, escrowNote } = joinCost(engagement)
  const promo = market_type !== 'FREE' && balance.kind === 'promo'
  return (
    <VStack gap="sm">
      <MoneyGate
        amount={cost}
        marketType={market_type}
        commitLabel={cost > 0 ? `Join · ${money(cost, market_type)}` : 'Join contest'}
        loading={join.isPending}
        context={title}
        testID="join-contest"
        onCommit={() =>
          join.mutate(
            {
              engagement_key,
              cost,
              pot: potFor(market_type, promo),
              options: { ...defaultJoinOptions(engagement), promo_balance: promo },
            },
            { onSuccess: () => recordEvidence(['contest.joined']) },
          )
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
