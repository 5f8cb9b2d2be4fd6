import { selectedState } from '@quorvex/platform/selectedState'
import type { ReactNode } from 'react'
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native'
import { Icon, type IconName } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import type { Theme } from '../theme/themes'
import { type CategoryKey, radius, spacing } from '../theme/tokens'

type ChipProps = {
  label: string
  sublabel?: string
  selected?: boolean
  onPress?: () => void
  disabled?: boolean
  leftIcon?: IconName
  leading?: ReactNode
  category?: CategoryKey
  size?: 'sm' | 'md'
  style?: StyleProp<ViewStyle>
  testID?: string
  accessibilityLabel?: string
}

/** A pill-shaped button for a filter or a quick choice. Without `onPress`, it is a plain tag. */
export function Chip({
  label,
  sublabel,
  selected = false,
  onPress,
  disabled = false,
  leftIcon,
  leading,
  category,
  size = 'md',
  style,
  testID,
  accessibilityLabel = label,
}: ChipProps) {
  const { theme } = useTheme()
  const { background, color } = chipColors(theme, selected, category)
  const isInteractive = onPress !== undefined
  const look = [
    {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      minHeight: sublabel ? 52 : isInteractive ? 44 : size === 'md' ? 32 : 28,
      paddingHorizontal: size === 'sm' ? 10 : isInteractive ? spacing.lg : spacing.md,
      paddingVertical: sublabel ? 6 : 0,
      borderRadius: radius.pill,
      backgroundColor: background,
      opacity: disabled ? 0.45 : 1,
    },
    style,
  ] satisfies StyleProp<ViewStyle>

  const content = (
    <>
      {leading}
      {leftIcon && <Icon name={leftIcon} size={16} color={color} />}
      <View style={{ alignItems: 'center', flexShrink: 1 }}>
        <Text
          variant="bodyMedium"
          numberOfLines={1}
          style={{ color, fontSize: isInteractive ? 15 : 14 }}
        >
          {label}
        </Text>
        {sublabel && (
          <Text variant="numSm" numberOfLines={1} style={{ color, opacity: 0.85 }}>
            {sublabel}
          </Text>
        )}
      </View>
    </>
  )
  if (!isInteractive || disabled) {
    return (
      <View testID={testID} aria-disabled={disabled} style={look}>
        {content}
      </View>
    )
  }
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={accessibilityLabel}
      {...selectedState(selected)}
      onPress={onPress}
      style={look}
    >
      {content}
    </Pressable>
  )
}

function chipColors({ colors, cat }: Theme, selected: boolean, category?: CategoryKey) {
  if (category) return { background: cat[category].tint, color: cat[category].base }
  return selected
    ? { background: colors.text, color: colors.background }
    : { background: colors.surfaceMuted, color: colors.textSecondary }
}
