/*
 * Shows a card that leads to the shared record of the player and their opponent, and nothing if
 * the order has no opponent.
 */
import type { ActivityOrder } from '@quorvex/api'
import { usePlayerNames } from '@quorvex/frame/player'
import { Card, HStack, Icon, Text, VStack } from '@quorvex/ui'

/** Links to the head-to-head page of the player and the opponent of a challenge. */
export function OpponentCard({ order: { order_type, h2h, h2h_id } }: { order: ActivityOrder }) {
  // An order with h2h set counts as a challenge even if its type says otherwise. For other orders
  // h2h_id is ignored.
  const opponentId = order_type === 'h2h' || h2h ? h2h_id : undefined
  // Hooks must run on every render, so this one comes before the early return and may get
  // undefined as the ID.
  const { byId } = usePlayerNames([opponentId])
  if (!opponentId) return null
  const name = byId.get(String(opponentId))?.name ?? 'this player'
  return (
    <Card href={{ pathname: '/h2h/[opponent_id]', params: { opponent_id: String(opponentId) } }}>
      <HStack>
        <Icon name="users" color="info" />
        <VStack gap="none" flex={1}>
          <Text variant="bodyMedium">{`Head-to-head with ${name}`}</Text>
          <Text variant="caption" color="textSecondary">
            Your record and every challenge between you
          </Text>
        </VStack>
        <Icon name="chevron-right" size={16} color="textTertiary" />
      </HStack>
    </Card>
  )
}
