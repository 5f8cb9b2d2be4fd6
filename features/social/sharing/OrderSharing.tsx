import type { ActivityOrder } from '@quorvex/api'
import { HideTradeCard } from './HideTradeCard'
import { SharePrompt } from './SharePrompt'
import { shareContentForOrder } from './shareContent'

/** Lets the player share a trade with others, and hide it from followers. */
export function OrderSharing({ order }: { order: ActivityOrder }) {
  const { order_id } = order
  const content = shareContentForOrder(order)
  return (
    <>
      {(content.tone === 'win' || content.tone === 'live') && (
        <SharePrompt kind="order" id={String(order_id)} content={content} />
      )}
      <HideTradeCard orderId={order_id} />
    </>
  )
}
