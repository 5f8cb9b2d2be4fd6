import type { EngagementRecord } from '@quorvex/api'
import { engagementIdOf, money, useEnterBracket } from '@quorvex/exchange/engagements'
import { MoneyGate } from '@quorvex/exchange/gate'
import { useWhatPays, whatPays } from '@quorvex/frame/player'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { Button, Sheet, Text } from '@quorvex/ui'
import { useState } from 'react'

type EnterBracketProps = {
  engagement: EngagementRecord
  /** The player may have one more. It stays here when not: the last one may just be paid for. */
  isOffered: boolean
  isFirst: boolean
  onEntered: (entryId: string) => void
}

/** Every bracket costs as much as an entry: the player sees the price before paying it. */
export function EnterBracket({ engagement, isOffered, isFirst, onEntered }: EnterBracketProps) {
  const { market_type: marketType = 'FOR_MONEY', title, status } = engagement
  const cost = Number(engagement.entry_cost) || 0
  // The call names no balance: the service takes the first that can pay.
  const paidFrom = whatPays(marketType)
  const isOther = useWhatPays(marketType) !== paidFrom
  const enter = useEnterBracket()
  const [isPaying, setIsPaying] = useState(false)
  const close = () => setIsPaying(false)
  const name = isFirst ? 'Start a bracket' : 'Add another bracket'
  const start = () =>
    enter.mutate(
      { competition_id: engagementIdOf(engagement) },
      {
        onSuccess: ({ entry_id }) => {
          close()
          if (entry_id) onEntered(String(entry_id))
        },
        onError: failure => {
          // It may be paid for: the player sees that first, not the way to pay again.
          if (failure instanceof UnheardAnswer) close()
        },
      },
    )
  return (
    <>
      {isOffered && (
        <Button
          title={name}
          variant={isFirst ? 'primary' : 'secondary'}
          loading={enter.isPending}
          onPress={cost > 0 ? () => setIsPaying(true) : start}
          testID="bracket-enter"
        />
      )}
      <Sheet
        visible={isPaying}
        onClose={close}
        title={name}
        size="compact"
        footer={
          <MoneyGate
            amount={cost}
            marketType={marketType}
            paidFrom={paidFrom}
            commitLabel={
              // Picks may lock while the player reads the price.
              status === 'open' ? `Pay ${money(cost, marketType)}` : 'Entries are closed'
            }
            loading={enter.isPending}
            disabled={!isOffered}
            onCommit={start}
            onClose={close}
            context={title}
            testID="bracket-pay"
          />
        }
      >
        <Text color="textSecondary">
          {`Each bracket costs ${money(cost, marketType)}${isOther ? ', paid in cash' : ''}. You get it back if you withdraw the bracket before picks lock.`}
        </Text>
      </Sheet>
    </>
  )
}
