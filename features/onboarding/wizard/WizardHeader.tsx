import { Button, HStack, IconButton, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { View } from 'react-native'
import type { Wizard } from './useWizard'

const CONTROLS = {
  close: { icon: 'x', label: 'Close' },
  back: { icon: 'chevron-left', label: 'Back' },
} as const

export function WizardHeader({ wizard }: { wizard: Wizard }) {
  const { colors } = useTheme().theme
  const { progress, isFirst, draft, back, finish } = wizard
  const share = Math.round((100 * progress.at) / progress.of)
  return (
    <VStack gap="md" style={{ paddingBottom: spacing.xl }}>
      <HStack justify="space-between">
        <IconButton
          {...CONTROLS[isFirst && !draft.isEmailSent ? 'close' : 'back']}
          size={24}
          color="textSecondary"
          reach={12}
          onPress={back}
        />
        <Text variant="caption" color="textSecondary">
          {`Step ${progress.at} of ${progress.of}`}
        </Text>
        <Button title="Later" variant="link" onPress={finish} />
      </HStack>
      <View
        role="progressbar"
        aria-valuenow={share}
        style={{ height: 4, borderRadius: 2, backgroundColor: colors.surfaceMuted }}
      >
        <View
          style={{
            width: `${share}%`,
            height: 4,
            borderRadius: 2,
            backgroundColor: colors.primary,
          }}
        />
      </View>
    </VStack>
  )
}
