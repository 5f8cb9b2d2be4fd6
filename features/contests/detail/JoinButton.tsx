import type { EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, money, type useJoinEngagement } from '@quorvex/exchange/engagements'
import { MoneyGate } from '@quorvex/exchange/gate'
import { joinCost } from './entering'

type JoinButtonProps = {
  engagement: EngagementRecord
  join: ReturnType<typeof useJoinEngagement>
  disabled: boolean
}

export function JoinButton({ engagement, join, disabled }: JoinButtonProps) {
  const { engagement_key, title, market_type = 'FOR_MONEY' } = engagement
  const cost = joinCost(engagement)
  return (
    <MoneyGate
      amount={cost}
      marketType={market_type}
      commitLabel={cost > 0 ? `Join · ${money(cost, market_type)}` : 'Join contest'}
      loading={join.isPending}
      disabled={disabled}
      context={title}
      testID="join-contest"
      onCommit={pass =>
        join.mutate({
          engagement_key,
          options: defaultJoinOptions(engagement),
          payment: { ...pass, amount: cost },
        })
      }
    />
  )
}
