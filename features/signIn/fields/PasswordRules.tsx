/*
 * Runs the test of each entry in `PASSWORD_RULES` on the current text at every render, so a rule
 * added to that list appears here without further changes.
 */
import { HStack, Icon, Text, VStack } from '@quorvex/ui'
import { PASSWORD_RULES } from './passwords'

/** Lists the password rules and ticks off those that the typed password meets. */
export function PasswordRules({ value }: { value: string }) {
  return (
    <VStack gap="xs">
      {PASSWORD_RULES.map(({ key, label, test }) => {
        // An empty password meets none of the current rules.
        const isMet = test(value)
        const color = isMet ? 'positive' : 'textSecondary'
        return (
          <HStack key={key} gap="xs">
            <Icon name={isMet ? 'circle-check' : 'circle-alert'} size={14} color={color} />
            <Text variant="caption" color={color}>
              {label}
            </Text>
          </HStack>
        )
      })}
    </VStack>
  )
}
