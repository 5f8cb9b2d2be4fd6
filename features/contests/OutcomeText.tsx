import type { EngagementRecord } from '@quorvex/api'
import { HStack, Icon, Text, useTheme } from '@quorvex/ui'
import { outcomeOf } from './outcome'

/** Says what the contest has come to for the player, once there is something to say. */
export function OutcomeText({ engagement }: { engagement: EngagementRecord }) {
  const { colors } = useTheme().theme
  const outcome = outcomeOf(engagement)
  if (!outcome) return null
  const { text, isWon } = outcome
  return (
    <HStack gap="sm">
      {isWon && <Icon name="trophy" size={18} color={colors.positive} />}
      <Text variant="bodyMedium" color={isWon ? 'positive' : 'text'} style={{ flexShrink: 1 }}>
        {text}
      </Text>
    </HStack>
  )
}
