/*
 * Offers to join a contest at its full cost, going through the money gate before anything is sent.
 * The join mutation belongs to the parent, and this component starts it and shows its progress.
 */
import type { EngagementRecord } from '@quorvex/api'
import { defaultJoinOptions, money, type useJoinEngagement } from '@quorvex/exchange/engagements'
import { MoneyGate } from '@quorvex/exchange/gate'
import { Text, VStack } from '@quorvex/ui'
import { joinCost } from './entryPermissions'

type JoinButtonProps = {
  engagement: EngagementRecord
  join: ReturnType<typeof useJoinEngagement>
  disabled: boolean
}

export function JoinButton({ engagement, join, disabled }: JoinButtonProps) {
  const { engagement_key, title, market_type = 'FOR_MONEY' } = engagement
  // The same amount goes on the label, to the gate and into the payment, so the player approves
  // exactly what is sent.
  const cost = joinCost(engagement)
  const options = defaultJoinOptions(engagement)
  // The part of the cost set aside for bidding. At 0 the note about it is left out.
  const { escrow_amount = 0 } = options
  return (
    <VStack gap="xs">
      <MoneyGate
        amount={cost}
        marketType={market_type}
        commitLabel={cost > 0 ? `Join · ${money(cost, market_type)}` : 'Join contest'}
        loading={join.isPending}
        disabled={disabled}
        context={title}
        testID="join-contest"
        onCommit={approval =>
          join.mutate({ engagement_key, options, payment: { ...approval, amount: cost } })
        }
      />
      {escrow_amount > 0 && (
        <Text variant="caption" color="textSecondary" align="center">
          {`${money(escrow_amount, market_type)} is for bidding. What you don’t spend comes back.`}
        </Text>
      )}
    </VStack>
  )
}
