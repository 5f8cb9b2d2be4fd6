import { HStack, Icon, Text } from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable } from 'react-native'

/** Leads back to the board, in layouts without a "Back" button at the top. */
export function MarketsLink() {
  return (
    <Link asChild dismissTo href="/markets">
      <Pressable aria-label="Back to markets" style={{ alignSelf: 'flex-start' }}>
        <HStack gap="xs">
          <Icon name="chevron-left" size={18} color="textSecondary" />
          <Text variant="bodyMedium" color="textSecondary">
            Markets
          </Text>
        </HStack>
      </Pressable>
    </Link>
  )
}
