/*
 * Renders a row with a title, optional captions below it and content at either end. The content
 * and the style are prepared first and then put into one of three containers: a plain view if the
 * row can't be pressed, a Pressable if it has no `trailing`, and otherwise a PressArea.
 */
import { PressArea } from '@quorvex/platform/PressArea'
import { selectedState } from '@quorvex/platform/selectedState'
import type { ReactNode } from 'react'
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewProps,
  type ViewStyle,
} from 'react-native'
import { VStack } from '../layout/Box'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { DISABLED_OPACITY, radius, spacing } from '../theme/tokens'

type ListRowProps = Pick<ViewProps, 'onLayout' | 'testID'> & {
  title: string
  subtitle?: string
  meta?: string
  /** The maximum number of lines of the title. */
  lines?: number
  leading?: ReactNode
  /**
   * Only undefined counts as absent when the container is chosen. With null, nothing is drawn, but
   * the row still uses PressArea.
   */
  trailing?: ReactNode
  onPress?: () => void
  selected?: boolean
  /** Highlights the row like a selected one, but not as a selection that another press would undo. */
  highlighted?: boolean
  disabled?: boolean
  chevron?: boolean
  style?: StyleProp<ViewStyle>
}

/**
 * `highlighted` follows `selected` unless it is passed, so `highlighted={false}` gives a selected
 * row without the coloured border.
 */
export function ListRow({
  title,
  subtitle,
  meta,
  lines = 2,
  leading,
  trailing,
  onPress,
  selected,
  highlighted = selected,
  disabled = false,
  chevron = false,
  style,
  ...viewProps
}: ListRowProps) {
  const { colors } = useTheme().theme
  // Later entries win, so the caller's `style` can override each state. It is a function because
  // only the surface knows whether it is pressed.
  const look = (pressed: boolean) => [
    styles.row,
    highlighted && { borderColor: colors.primary },
    pressed && { backgroundColor: colors.surfaceMuted },
    disabled && { opacity: DISABLED_OPACITY },
    style,
  ]
  const content = (
    <>
      {leading}
      <VStack flex={1} style={{ gap: 2 }}>
        <Text variant="bodyMedium" numberOfLines={lines}>
          {title}
        </Text>
        {subtitle && (
          <Text variant="caption" color="textSecondary">
            {subtitle}
          </Text>
        )}
        {meta && (
          <Text variant="caption" color="textSecondary">
            {meta}
          </Text>
        )}
      </VStack>
      {trailing && <View>{trailing}</View>}
      {chevron && <Icon name="chevron-right" size={16} color="textTertiary" />}
    </>
  )

  // A disabled row gets no handler at all. A row without `onPress` takes the same path, but with
  // `aria-disabled` false and at full opacity.
  if (!onPress || disabled) {
    return (
      <View {...viewProps} aria-disabled={disabled} style={look(false)}>
        {content}
      </View>
    )
  }
  // `trailing` may contain a button, and HTML allows no button inside a button.
  const Surface = trailing === undefined ? Pressable : PressArea
  return (
    <Surface
      role="button"
      {...viewProps}
      {...selectedState(selected)}
      onPress={onPress}
      style={({ pressed }) => look(pressed)}
    >
      {content}
    </Surface>
  )
}

/**
 * The transparent border takes up its space from the start, so a highlight changes only the colour
 * and doesn't shift the content.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 44,
    padding: spacing.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: 'transparent',
  },
})
