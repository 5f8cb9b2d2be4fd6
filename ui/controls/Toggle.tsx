/*
 * Draws a switch that keeps no state of its own: a press passes the opposite of `value` to
 * `onChange`, and the knob changes sides only once the parent renders with the new `value`.
 */
import { Pressable, View } from 'react-native'
import { useTheme } from '../theme/ThemeProvider'
import { palette } from '../theme/tokens'

type ToggleProps = {
  value: boolean
  onChange: (value: boolean) => void
  /** Read by screen readers, which don't connect the toggle with the visible text beside it. */
  label: string
  disabled?: boolean
  testID?: string
}

const KNOB = 22

/**
 * The height leaves the knob an even gap: 28 minus two 1-point borders and the 22-point knob is 4,
 * so 2 above and 2 below, matching the horizontal padding. Change these numbers together with
 * `KNOB`.
 */
export const TOGGLE_SHAPE = { width: 44, height: 28, borderRadius: 14 }

export function Toggle({ value, onChange, label, disabled = false, testID }: ToggleProps) {
  const { colors } = useTheme().theme
  return (
    <Pressable
      role="switch"
      testID={testID}
      aria-label={label}
      aria-checked={value}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={8}
      onPress={() => onChange(!value)}
      style={{
        ...TOGGLE_SHAPE,
        justifyContent: 'center',
        alignItems: value ? 'flex-end' : 'flex-start',
        paddingHorizontal: 2,
        borderWidth: 1,
        borderColor: value ? colors.info : colors.borderStrong,
        backgroundColor: value ? colors.info : colors.surfaceMuted,
        opacity: disabled ? 0.6 : 1,
      }}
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
