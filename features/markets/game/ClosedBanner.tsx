/*
 * Shows a fixed notice that the contest takes no more orders and that the prices below it are
 * final.
 */
import { HStack, Icon, Text } from '@quorvex/ui'

export function ClosedBanner() {
  return (
    <HStack gap="sm" padding="md" radius="md" background="surfaceMuted">
      <Icon name="lock" size={16} color="textSecondary" />
      <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
        This contest is closed — no new orders. Prices below are where it finished.
      </Text>
    </HStack>
  )
}
