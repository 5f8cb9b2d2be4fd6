/*
 * Draws a checkbox that keeps no state: a press passes the opposite of checked to onChange, and
 * the tick changes once the parent passes the new value back. The role and state sit on the whole
 * row, so assistive technology meets one control instead of a box and a text.
 */
import { Box, Icon, Text, useTheme } from '@quorvex/ui'
import { Pressable } from 'react-native'

/**
 * The label is both the visible text and the accessible name.
 */
type CheckRowProps = { label: string; checked: boolean; onChange: (checked: boolean) => void }

/** A checkbox with its label. The whole row can be pressed. */
export function CheckRow({ label, checked, onChange }: CheckRowProps) {
  const { colors } = useTheme().theme
  return (
    <Pressable
      role="checkbox"
      aria-checked={checked}
      aria-label={label}
      onPress={() => onChange(!checked)}
      style={{ flexDirection: 'row', alignItems: 'flex-start', gap: 12, minHeight: 44 }}
    >
      <Box
        radius="xs"
        align="center"
        justify="center"
        style={{
          width: 22,
          height: 22,
          borderWidth: 2,
          borderColor: checked ? colors.primary : colors.textSecondary,
          backgroundColor: checked ? colors.primary : 'transparent',
        }}
      >
        {checked && <Icon name="check" size={14} color="textInverse" />}
      </Box>
      <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
        {label}
      </Text>
    </Pressable>
  )
}
