/*
 * Draws one pressable card: the label above the chosen value, an optional caption below and an
 * optional action text at the side. The whole card takes the press, so `action` is just a text and
 * has no handler of its own.
 */
import { Announced } from '@quorvex/platform/Announced'
import { Card, HStack, Text, VStack } from '@quorvex/ui'

type ChoiceCardProps = {
  label: string
  value: string
  caption?: string
  action?: string
  onPress?: () => void
}

/** Shows what is selected for a transfer, such as its payment method, and lets the player change it. */
export function ChoiceCard({ label, value, caption, action, onPress }: ChoiceCardProps) {
  // Only `value` stands inside `Announced`; the label, caption and action are outside it.
  return (
    <Card onPress={onPress}>
      <HStack>
        <VStack gap="xs" flex={1}>
          <Text variant="label" color="textSecondary">
            {label}
          </Text>
          <Announced isInitiallySilent>
            <Text variant="bodyMedium" numberOfLines={2}>
              {value}
            </Text>
          </Announced>
          {caption && (
            <Text variant="caption" color="textSecondary">
              {caption}
            </Text>
          )}
        </VStack>
        {action && (
          <Text variant="bodyMedium" color="link">
            {action}
          </Text>
        )}
      </HStack>
    </Card>
  )
}
