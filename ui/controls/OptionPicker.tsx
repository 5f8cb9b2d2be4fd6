/*
 * Shows options as a radio group whose selected value is held by the parent. A press reports the
 * option's value through `onChange`, and the choice becomes visible when the parent passes it back
 * as `value`. If choosing has an immediate effect, the group also carries a data attribute that
 * changes how the arrow keys work.
 */
import type { ReactElement } from 'react'
import { Pressable, type StyleProp, type ViewStyle } from 'react-native'
import { Box } from '../layout/Box'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { radius, spacing } from '../theme/tokens'

export type PickerOption<Value extends string = string> = {
  /**
   * Must be unique within the list, because it also serves as the React key and decides which
   * option is selected.
   */
  value: Value
  label: string
  description?: string
  icon?: ReactElement
}

/** Tells `useControlKeys` that the arrow keys only move the focus in this group. */
const ACTION_GROUP = { dataSet: { actions: 'true' } }

type OptionPickerProps<Value extends string> = {
  label?: string
  options: readonly PickerOption<Value>[]
  /**
   * If it is missing or matches no option, nothing is selected.
   */
  value?: Value
  /**
   * Also called when the player presses the option that is already selected.
   */
  onChange: (value: Value) => void
  /** Choosing an option submits it or opens the next step at once. So the arrow keys only move the focus. */
  actsAtOnce?: boolean
  style?: StyleProp<ViewStyle>
}

export function OptionPicker<Value extends string>({
  label,
  options,
  value,
  onChange,
  actsAtOnce = false,
  style,
}: OptionPickerProps<Value>) {
  return (
    <Box gap="xs" style={style}>
      {label && (
        <Text variant="label" color="textSecondary">
          {label}
        </Text>
      )}
      <Box role="radiogroup" aria-label={label} gap="sm" {...(actsAtOnce && ACTION_GROUP)}>
        {options.map(option => (
          <Option
            key={option.value}
            {...option}
            selected={option.value === value}
            onPress={() => onChange(option.value)}
          />
        ))}
      </Box>
    </Box>
  )
}

type OptionProps = Omit<PickerOption, 'value'> & { selected: boolean; onPress: () => void }

function Option({ label, description, icon, selected, onPress }: OptionProps) {
  const { colors } = useTheme().theme
  // The padding shrinks by as much as the border grows, so selecting an option doesn't move its
  // content. Border and padding add up to `spacing.md + 1` in both cases: 1 + `md` when
  // unselected, and 2 + `md - 1` when selected.
  const border = selected ? 2 : 1
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      onPress={onPress}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: spacing.md,
        padding: spacing.md + 1 - border,
        borderRadius: radius.md,
        borderWidth: border,
        borderColor: selected ? colors.primary : colors.border,
        backgroundColor: selected ? colors.surfaceMuted : colors.surface,
      }}
    >
      {icon}
      <Box flex={1} style={{ gap: 2 }}>
        <Text variant="bodyMedium">{label}</Text>
        {description && (
          <Text variant="caption" color="textSecondary">
            {description}
          </Text>
        )}
      </Box>
      {selected && <Icon name="check" size={18} color="primary" />}
    </Pressable>
  )
}
