/*
 * Shows the player's progress above a step, with a button that goes back and a "Later" button that
 * closes the wizard, which discards whatever was typed but not saved.
 */
import { LeaveButton } from '@quorvex/features/signIn'
import { Button, HStack, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { View } from 'react-native'
import type { Wizard } from './useWizard'

export function WizardHeader({ wizard }: { wizard: Wizard }) {
  const { colors } = useTheme().theme
  const { progress, isFirst, draft, back, finish } = wizard
  const progressText = `Step ${progress.current} of ${progress.total}`
  // The current step counts as done: step 2 of 6 gives 33, and the last one gives 100. The total
  // can't be 0, because wizardSteps returns at least five steps besides the welcome step.
  const percent = Math.round((100 * progress.current) / progress.total)
  return (
    <VStack gap="md" style={{ paddingBottom: spacing.xl }}>
      <HStack justify="space-between">
        <LeaveButton kind={isFirst && !draft.isEmailSent ? 'close' : 'back'} onPress={back} />
        <Text variant="caption" color="textSecondary">
          {progressText}
        </Text>
        <Button title="Later" variant="link" onPress={finish} />
      </HStack>
      <View
        role="progressbar"
        aria-label={progressText}
        aria-valuenow={percent}
        style={{ height: 4, borderRadius: 2, backgroundColor: colors.surfaceMuted }}
      >
        <View
          style={{
            width: `${percent}%`,
            height: 4,
            borderRadius: 2,
            backgroundColor: colors.primary,
          }}
        />
      </View>
    </VStack>
  )
}
