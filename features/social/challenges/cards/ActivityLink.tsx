import type { Id } from '@quorvex/api'
import { Icon, Text } from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable } from 'react-native'

/** Links a challenge that the player sent to the page with its order's history. */
export function ActivityLink({ orderId }: { orderId: Id }) {
  return (
    <Link
      push
      asChild
      href={{ pathname: '/portfolio/order/[id]', params: { id: String(orderId) } }}
    >
      <Pressable style={{ flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 28 }}>
        <Text variant="label" color="link" style={{ flex: 1 }}>
          View activity
        </Text>
        <Icon name="chevron-right" size={16} color="textTertiary" />
      </Pressable>
    </Link>
  )
}
