import { HStack, Icon, palette, Text, useTheme, VStack } from '@quorvex/ui'
import { Pressable, View } from 'react-native'

const WIDTH = 44
const HEIGHT = 28
const KNOB = 22

type PreferenceToggleProps = {
  value: boolean
  onChange: (value: boolean) => void
  /** Can't be turned off. */
  locked?: boolean
  label: string
  busy: boolean
}

export function PreferenceToggle({ value, onChange, locked, label, busy }: PreferenceToggleProps) {
  const { colors } = useTheme().theme
  const shape = { width: WIDTH, height: HEIGHT, borderRadius: HEIGHT / 2 }
  if (locked) {
    return (
      <HStack
        accessible
        aria-label={`${label}: always on`}
        justify="center"
        style={[shape, { backgroundColor: colors.surfaceMuted }]}
      >
        <Icon name="lock" size={14} color="textSecondary" />
      </HStack>
    )
  }
  return (
    <Pressable
      role="switch"
      aria-label={label}
      aria-checked={value}
      aria-disabled={busy}
      disabled={busy}
      hitSlop={8}
      onPress={() => onChange(!value)}
      style={[
        shape,
        {
          justifyContent: 'center',
          alignItems: value ? 'flex-end' : 'flex-start',
          paddingHorizontal: 2,
          borderWidth: 1,
          borderColor: value ? colors.info : colors.borderStrong,
          backgroundColor: value ? colors.info : colors.surfaceMuted,
          opacity: busy ? 0.6 : 1,
        },
      ]}
    >
      <View
        style={{
          width: KNOB,
          height: KNOB,
          borderRadius: KNOB / 2,
          backgroundColor: palette.white,
        }}
      />
    </Pressable>
  )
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
