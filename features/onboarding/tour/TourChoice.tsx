/*
 * Draws one option of a radio group as a row to press: an icon, the label with its hint, an
 * example, and a check mark when selected. It keeps no selection of its own: the parent passes
 * `selected` and changes it in `onSelect`, so a press moves the mark only when the parent renders
 * again.
 */
import {
  Icon,
  type IconName,
  radius,
  spacing,
  Text,
  tapFeedback,
  useTheme,
  VStack,
  withAlpha,
} from '@quorvex/ui'
import type { ReactNode } from 'react'
import { Pressable } from 'react-native'

type TourChoiceProps = {
  icon?: IconName
  label: string
  /** Shown at the end of the row, such as a price in the format to choose. */
  example?: ReactNode
  /**
   * Drawn below the label and joined to it for screen readers, as in "Match my device. Follows
   * your phone".
   */
  hint?: string
  selected: boolean
  onSelect: () => void
}

export function TourChoice({ icon, label, example, hint, selected, onSelect }: TourChoiceProps) {
  const { colors } = useTheme().theme
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      accessibilityLabel={hint ? `${label}. ${hint}` : label}
      onPress={() => {
        // Not awaited, so that the choice takes effect without waiting for the feedback.
        void tapFeedback()
        onSelect()
      }}
      style={({ pressed }) => ({
        flexDirection: 'row',
        alignItems: 'center',
        gap: spacing.md,
        minHeight: 60,
        // The thicker border takes its width from the padding, so that nothing moves.
        borderWidth: selected ? 2 : 1,
        padding: spacing.md - (selected ? 1 : 0),
        borderRadius: radius.md,
        borderColor: selected ? colors.primary : colors.border,
        backgroundColor: selected
          ? withAlpha(colors.primary, 0.1)
          : pressed
            ? withAlpha(colors.primary, 0.05)
            : colors.surface,
      })}
    >
      {icon && <Icon name={icon} size={20} color={selected ? 'primary' : 'textSecondary'} />}
      <VStack flex={1} gap="none">
        <Text variant="bodyMedium">{label}</Text>
        {hint && (
          <Text variant="caption" color="textSecondary">
            {hint}
          </Text>
        )}
      </VStack>
      {example}
      {selected && <Icon name="circle-check" size={20} color="primary" />}
    </Pressable>
  )
}
