import type { ActivityOrder } from '@quorvex/api'
import { HideTradeCard } from './HideTradeCard'
import { SharePrompt } from './SharePrompt'
import { shareContentForOrder } from './shareContent'

/** Lets the player send a trade to others, and keep it from followers. */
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
