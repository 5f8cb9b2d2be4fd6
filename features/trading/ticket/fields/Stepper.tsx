/*
 * Draws a square icon button that gives tap feedback and then runs the caller's handler.
 */
import { Icon, radius, tapFeedback, useTheme } from '@quorvex/ui'
import { Pressable } from 'react-native'

type StepperProps = {
  icon: 'minus' | 'plus'
  label: string
  /**
   * Sizes from 44 up get an icon of 20, smaller ones an icon of 16, so the default of 48 gets the
   * larger icon.
   */
  size?: number
  onPress: () => void
}

export function Stepper({ icon, label, size = 48, onPress }: StepperProps) {
  const { colors } = useTheme().theme
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => {
        tapFeedback()
        onPress()
      }}
      style={({ pressed }) => ({
        width: size,
        height: size,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: radius.md,
        backgroundColor: pressed ? colors.border : colors.surfaceMuted,
      })}
    >
      <Icon name={icon} size={size >= 44 ? 20 : 16} />
    </Pressable>
  )
}
