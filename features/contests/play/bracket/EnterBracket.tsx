import type { EngagementRecord } from '@quorvex/api'
import { engagementIdOf, isFull, money, useEnterBracket } from '@quorvex/exchange/engagements'
import { MoneyGate } from '@quorvex/exchange/gate'
import type { Payment } from '@quorvex/exchange/payments'
import { UnknownResultError } from '@quorvex/frame/writes'
import { Button, Sheet, Text } from '@quorvex/ui'
import { useState } from 'react'

type EnterBracketProps = {
  engagement: EngagementRecord
  /**
   * Whether the player may add a bracket while the contest isn't full. If not, this component stays mounted:
   * a payment may still be pending.
   */
  canAdd: boolean
  isFirst: boolean
}

/** Adds a bracket. Each one costs the entry price, which a sheet shows before the player pays. */
export function EnterBracket({ engagement, canAdd, isFirst }: EnterBracketProps) {
  const { market_type: marketType = 'FOR_MONEY', title } = engagement
  const cost = engagement.entry_cost ?? 0
  const isAvailable = canAdd && !isFull(engagement)
  const enter = useEnterBracket(engagement.engagement_key)
  const [isPaying, setIsPaying] = useState(false)
  const close = () => setIsPaying(false)
  const name = isFirst ? 'Start a bracket' : 'Add another bracket'
  const start = (payment: Payment | 'nothing') =>
    enter.mutate(
      { competition_id: engagementIdOf(engagement), payment },
      {
        onSuccess: close,
        onError: failure => {
          // The bracket may have been paid for. Close the sheet, so that the player
          // doesn't pay again before looking.
          if (failure instanceof UnknownResultError) close()
        },
      },
    )
  return (
    <>
      {canAdd && (
        <Button
          title={name}
          variant={isFirst ? 'primary' : 'secondary'}
          loading={enter.isPending}
          disabled={!isAvailable}
          onPress={cost > 0 ? () => setIsPaying(true) : () => start('nothing')}
          testID="bracket-enter"
        />
      )}
      <Sheet
        visible={isPaying}
        closedReason={!isAvailable && !enter.isPending && 'You can’t add a bracket any more.'}
        onClose={close}
        title={name}
        size="compact"
        footer={
          <MoneyGate
            amount={cost}
            marketType={marketType}
            usesDefaultBalance
            commitLabel={`Pay ${money(cost, marketType)}`}
            loading={enter.isPending}
            onCommit={approval => start({ ...approval, amount: cost })}
            onClose={close}
            context={title}
            testID="bracket-pay"
          />
        }
      >
        <Text color="textSecondary">{`Each bracket costs ${money(cost, marketType)}.`}</Text>
      </Sheet>
    </>
  )
}
