import type { ActivityOrder } from '@quorvex/api'
import { HideTradeCard } from './HideTradeCard'
import { SharePrompt } from './SharePrompt'
import { shareContentForOrder } from './shareContent'

/** Lets the player send a trade to others, and keep it from followers. */
export function OrderSharing({ order }: { order: ActivityOrder }) {
  const content = shareContentForOrder(order)
  const isNews = content.tone === 'win' || content.tone === 'live'
  return (
    <>
      {isNews && <SharePrompt kind="order" id={String(order.order_id)} content={content} />}
      <HideTradeCard orderId={order.order_id} />
    </>
  )
}
