import type { PortfolioEntry } from '@quorvex/api'
import { cancellableOrderIds, openOrdersOf } from '@quorvex/exchange/holdings'
import { useBulkCancelOrders, useIsCancelling } from '@quorvex/exchange/orders'
import { useConfirm } from '@quorvex/frame'
import { Button } from '@quorvex/ui'

type CancelAllButtonProps = {
  /** The outcomes whose orders are cancelled. All are traded with real money, or all with practice coins. */
  entries: PortfolioEntry[]
  /** Where the orders are. Part of the confirmation's text. */
  scope: 'on this contest' | 'across your portfolio'
}

/** Cancels all working orders after a confirmation. The confirmation closes if no order is left. */
export function CancelAllButton(props: CancelAllButtonProps) {
  const order_ids = cancellableOrderIds(props.entries)
  return order_ids.length > 0 && <CancelAll {...props} order_ids={order_ids} />
}

function CancelAll({ entries, scope, order_ids }: CancelAllButtonProps & { order_ids: string[] }) {
  const confirm = useConfirm()
  const cancelOrders = useBulkCancelOrders()
  const isCancelling = useIsCancelling()
  const market_type = entries[0]?.market_type
  const count = order_ids.length
  const hasChallenge = entries.flatMap(openOrdersOf).some(({ isChallenge }) => isChallenge)
  const challengeNote = hasChallenge ? ' Challenges you have sent stay open.' : ''

  const cancelIfConfirmed = async () => {
    const isSure = await confirm({
      title: count === 1 ? 'Cancel this order?' : `Cancel ${count} orders?`,
      message: `Every working order ${scope} is returned to your wallet. Positions you already hold are untouched.${challengeNote}`,
      confirmLabel: count === 1 ? 'Cancel order' : `Cancel ${count}`,
      cancelLabel: 'Keep them',
      destructive: true,
    })
    if (isSure) cancelOrders.mutate({ order_ids, market_type })
  }
  return (
    <Button
      title={`Cancel working orders${count > 1 ? ` · ${count}` : ''}`}
      variant="destructive"
      size="sm"
      loading={isCancelling(order_ids)}
      onPress={() => void cancelIfConfirmed()}
    />
  )
}
