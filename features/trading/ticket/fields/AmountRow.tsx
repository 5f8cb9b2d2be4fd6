/*
 * Shows the amount as a large button between two steppers. It keeps no state: a tap on the amount
 * asks the caller to select it, the steppers report -1 or 1, and the caller passes the new text
 * back in.
 */
import { Announced } from '@quorvex/platform/Announced'
import { HStack, radius, Text, tapFeedback, useTheme } from '@quorvex/ui'
import { Pressable } from 'react-native'
import { amountFontSize, groupAmount } from './entries'
import { Stepper } from './Stepper'

type AmountRowProps = {
  text: string
  /** The currency symbol before the amount. */
  mark?: string
  /** Text below the amount. */
  caption?: string
  /**
   * Replaces the visible text for screen readers, so it has to include the amount if they should
   * read it out.
   */
  label: string
  isSelected: boolean
  onSelect: () => void
  onStep: (step: 1 | -1) => void
  lowerLabel: string
  raiseLabel: string
}

/** The amount to trade, in the largest font of the ticket. */
export function AmountRow({
  text,
  mark = '',
  caption,
  label,
  isSelected,
  onSelect,
  onStep,
  lowerLabel,
  raiseLabel,
}: AmountRowProps) {
  const { colors } = useTheme().theme
  // Empty text appears as 0, but in a different color from a 0 that was typed. The currency symbol
  // and the grouping are added first, so that the font size is chosen for the text as it is
  // displayed.
  const shown = mark + groupAmount(text || '0')
  const fontSize = amountFontSize(shown)
  // The border is 1.5 wide even when it is transparent, so selecting the amount doesn't shift the
  // layout.
  return (
    <HStack>
      <Stepper icon="minus" label={lowerLabel} onPress={() => onStep(-1)} />
      <Pressable
        role="button"
        aria-label={label}
        // This makes screen readers pass typed digits on to the keypad, instead of using them as shortcuts.
        aria-expanded={isSelected}
        onPress={() => {
          tapFeedback()
          onSelect()
        }}
        style={{
          flex: 1,
          minHeight: 60,
          alignItems: 'center',
          justifyContent: 'center',
          borderRadius: radius.md,
          borderWidth: 1.5,
          borderColor: isSelected ? colors.primary : 'transparent',
          backgroundColor: isSelected ? colors.surfaceMuted : undefined,
        }}
      >
        <Announced isInitiallySilent style={{ alignItems: 'center' }}>
          <Text
            variant="numLg"
            color={text ? 'text' : 'textTertiary'}
            numberOfLines={1}
            adjustsFontSizeToFit
            style={{ fontSize, lineHeight: fontSize + 6 }}
          >
            {shown}
          </Text>
          {caption && (
            <Text variant="caption" color="textSecondary">
              {caption}
            </Text>
          )}
        </Announced>
      </Pressable>
      <Stepper icon="plus" label={raiseLabel} onPress={() => onStep(1)} />
    </HStack>
  )
}
