/*
 * Draws the title above an order book, with a hint that tapping a price takes every better offer
 * too.
 */
import { HStack, Text } from '@quorvex/ui'

export function LadderHeader() {
  return (
    <HStack justify="space-between">
      <Text variant="label" color="textSecondary" style={{ flexShrink: 0 }}>
        ORDER BOOK
      </Text>
      <Text variant="caption" color="textSecondary" align="right" style={{ flexShrink: 1 }}>
        Tap a price to take everything better
      </Text>
    </HStack>
  )
}
