import type { ActivityOrder } from '@quorvex/api'
import { Card, HStack, Icon, Text } from '@quorvex/ui'
import { HideTradeCard } from './HideTradeCard'
import { SharePrompt } from './SharePrompt'
import { type ShareContent, shareContentForOrder } from './shareContent'

const NEWS: ShareContent['tone'][] = ['win', 'live', 'filled']

/** Lets the player send a trade to others, and keep it from followers. */
export function OrderSharing({ order }: { order: ActivityOrder }) {
  const { order_id, order_type, market_type } = order
  if (order_type === 'h2h') return <BetweenTwo />
  // Nobody hears of practice.
  if (market_type === 'FREE') return null
  const content = shareContentForOrder(order)
  return (
    <>
      {NEWS.includes(content.tone) && (
        <SharePrompt kind="order" id={String(order_id)} content={content} />
      )}
      <HideTradeCard orderId={order_id} />
    </>
  )
}

function BetweenTwo() {
  return (
    <Card tone="sunken">
      <HStack gap="sm">
        <Icon name="lock" size={16} color="textSecondary" />
        <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
          Head-to-heads are private between the two players in them.
        </Text>
      </HStack>
    </Card>
  )
}
