/*
 * Draws one labeled value that is edited from outside: a tap reports that the player wants to edit
 * it, and the steppers report a direction. The cell neither parses nor changes the text, so the
 * caller judges whether it is valid and passes it back after an edit.
 */
import { Announced } from '@quorvex/platform/Announced'
import { HStack, radius, Text, tapFeedback, useTheme, VStack } from '@quorvex/ui'
import { Pressable } from 'react-native'
import { Stepper } from './Stepper'

type NumberCellProps = {
  label: string
  text: string
  placeholder: string
  isSelected: boolean
  isInvalid: boolean
  onSelect: () => void
  onStep: (step: 1 | -1) => void
  /** Accessible labels of the "−" and "+" buttons. */
  lowerLabel: string
  raiseLabel: string
}

const STEPPER_SIZE = 36

/** A value that the keypad edits, between buttons that lower and raise it. */
export function NumberCell({
  label,
  text,
  placeholder,
  isSelected,
  isInvalid,
  onSelect,
  onStep,
  lowerLabel,
  raiseLabel,
}: NumberCellProps) {
  const { colors } = useTheme().theme
  // For the border color, an invalid value takes precedence over selection. A cell that is both
  // can still be recognized as selected by its thicker border and muted background.
  const borderColor = isInvalid ? colors.negative : isSelected ? colors.primary : colors.border
  // The placeholder sits outside Announced so that it isn't treated as a value, while Announced
  // itself stays mounted when the text is cleared. The fixed height keeps the cell from growing
  // when the border goes from 1 to 1.5.
  return (
    <VStack gap="xs" flex={1}>
      <Text variant="caption" color="textSecondary" align="center" numberOfLines={1}>
        {label}
      </Text>
      <HStack gap="xs">
        <Stepper icon="minus" size={STEPPER_SIZE} label={lowerLabel} onPress={() => onStep(-1)} />
        <Pressable
          role="button"
          aria-label={`${label}: ${text || 'not set'}. Edit`}
          // This makes screen readers pass typed digits on to the keypad, instead of using them as shortcuts.
          aria-expanded={isSelected}
          onPress={() => {
            tapFeedback()
            onSelect()
          }}
          style={{
            flex: 1,
            height: 44,
            alignItems: 'center',
            justifyContent: 'center',
            borderRadius: radius.md,
            borderWidth: isSelected ? 1.5 : 1,
            borderColor,
            backgroundColor: isSelected ? colors.surfaceMuted : undefined,
          }}
        >
          <Announced isInitiallySilent>
            {text !== '' && <Value text={text} color="text" />}
          </Announced>
          {text === '' && <Value text={placeholder} color="textTertiary" />}
        </Pressable>
        <Stepper icon="plus" size={STEPPER_SIZE} label={raiseLabel} onPress={() => onStep(1)} />
      </HStack>
    </VStack>
  )
}

/**
 * Draws both the value and the placeholder, so the text keeps its size when the first digit
 * replaces the placeholder.
 */
function Value(value: { text: string; color: 'text' | 'textTertiary' }) {
  return (
    <Text
      variant="num"
      color={value.color}
      numberOfLines={1}
      style={{ fontSize: 19, lineHeight: 24 }}
    >
      {value.text}
    </Text>
  )
}
