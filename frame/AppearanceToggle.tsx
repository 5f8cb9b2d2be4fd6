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

const OPTIONS: [Option, Option, Option] = [
  { value: 'light', icon: 'sun', label: 'Light' },
  { value: 'dark', icon: 'moon', label: 'Dark' },
  { value: 'system', icon: 'settings', label: 'System' },
]

export function AppearanceToggle({ compact = false }: { compact?: boolean }) {
  return compact ? <AppearanceCycle /> : <AppearanceGroup />
}

function AppearanceGroup() {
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

function AppearanceCycle() {
  const { theme, preference, setPreference } = useTheme()
  const position = OPTIONS.findIndex(option => option.value === preference)
  const current = OPTIONS[position] ?? OPTIONS[2]
  const next = OPTIONS[(position + 1) % OPTIONS.length] ?? OPTIONS[0]
  return (
    <Pressable
      role="button"
      aria-label={`Appearance: ${current.label}. Switch to ${next.label}.`}
      onPress={() => setPreference(next.value)}
      style={{
        width: 44,
        height: 44,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: radius.md,
        backgroundColor: theme.colors.surfaceMuted,
      }}
    >
      <Icon name={current.icon} size={18} />
    </Pressable>
  )
}
