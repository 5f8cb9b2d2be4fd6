/*
 * Draws the switch and the text of a notification setting. The switch keeps no state: the caller
 * passes in the value, handles changes and sets busy to block presses.
 */
import { HStack, Icon, Text, TOGGLE_SHAPE, Toggle, useTheme, VStack } from '@quorvex/ui'

type PreferenceToggleProps = {
  value: boolean
  onChange: (value: boolean) => void
  /** Always on: the player can't turn it off. */
  locked?: boolean
  label: string
  busy: boolean
}

export function PreferenceToggle({ value, onChange, locked, label, busy }: PreferenceToggleProps) {
  const { colors } = useTheme().theme
  // A locked setting gets a padlock in the toggle's shape instead of a Toggle, so value is ignored
  // and onChange can't be called.
  if (locked) {
    return (
      <HStack
        accessible
        aria-label={`${label}: always on`}
        justify="center"
        style={[TOGGLE_SHAPE, { backgroundColor: colors.surfaceMuted }]}
      >
        <Icon name="lock" size={14} color="textSecondary" />
      </HStack>
    )
  }
  return <Toggle value={value} onChange={onChange} label={label} disabled={busy} />
}

export function PreferenceLabel({ title, hint }: { title: string; hint?: string }) {
  return (
    <VStack gap="none" flex={1}>
      <Text variant="bodyMedium">{title}</Text>
      {hint && (
        <Text variant="caption" color="textSecondary">
          {hint}
        </Text>
      )}
    </VStack>
  )
}
