/*
 * Renders a row of icon buttons that act as one radio group for the appearance. It keeps no state:
 * a press passes the value to the theme's `setPreference`, and the selected button follows from
 * the `preference` that comes back.
 */
import {
  type AppearancePreference,
  Icon,
  type IconName,
  radius,
  spacing,
  useTheme,
} from '@quorvex/ui'
import { Pressable, View } from 'react-native'

type Option = { value: AppearancePreference; icon: IconName; label: string }

/**
 * The buttons appear in this order. As they show icons only, the label is what a screen reader
 * announces, as in "Dark appearance".
 */
const OPTIONS: Option[] = [
  { value: 'light', icon: 'sun', label: 'Light' },
  { value: 'dark', icon: 'moon', label: 'Dark' },
  { value: 'system', icon: 'settings', label: 'System' },
]

export function AppearanceToggle() {
  const { theme, preference, setPreference } = useTheme()
  return (
    <View
      role="radiogroup"
      aria-label="Appearance"
      style={{
        flexDirection: 'row',
        alignSelf: 'flex-start',
        padding: 2,
        borderRadius: radius.pill,
        backgroundColor: theme.colors.surfaceMuted,
      }}
    >
      {OPTIONS.map(({ value, icon, label }) => {
        // Compares with the preference, not with the theme in effect, so "System" can stay
        // selected whichever colours are showing.
        const isSelected = value === preference
        return (
          <Pressable
            key={value}
            role="radio"
            aria-checked={isSelected}
            aria-label={`${label} appearance`}
            onPress={() => setPreference(value)}
            style={{
              padding: spacing.sm,
              borderRadius: radius.pill,
              backgroundColor: isSelected ? theme.colors.surface : 'transparent',
            }}
          >
            <Icon name={icon} size={16} color={isSelected ? 'text' : 'textTertiary'} />
          </Pressable>
        )
      })}
    </View>
  )
}
