import type { PortfolioEntry } from '@quorvex/api'
import { cancellableOrderIds, openOrdersOf } from '@quorvex/exchange/holdings'
import { useBulkCancelOrders, useIsCancelling } from '@quorvex/exchange/orders'
import { useConfirm } from '@quorvex/frame'
import { Button } from '@quorvex/ui'

type CancelAllButtonProps = {
  /** The outcomes whose orders may go, all of one book. */
  entries: PortfolioEntry[]
  /** Where they are, for the question. */
  scope: 'on this contest' | 'across your portfolio'
}

/** Takes every working order back at once, after a question. */
export function CancelAllButton({ entries, scope }: CancelAllButtonProps) {
  const confirm = useConfirm()
  const cancelOrders = useBulkCancelOrders()
  const isCancelling = useIsCancelling()
  const market_type = entries[0]?.market_type
  const order_ids = cancellableOrderIds(entries)
  const count = order_ids.length
  if (count === 0) return null
  const hasChallenge = entries.flatMap(openOrdersOf).some(({ isChallenge }) => isChallenge)
  const staying = hasChallenge ? ' Challenges you have sent stay open.' : ''

  const ask = async () => {
    const isSure = await confirm({
      title: count === 1 ? 'Cancel this order?' : `Cancel ${count} orders?`,
      message: `Every working order ${scope} is returned to your wallet. Positions you already hold are untouched.${staying}`,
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
      onPress={() => void ask()}
    />
  )
}
