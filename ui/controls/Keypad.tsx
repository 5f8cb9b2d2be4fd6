/*
 * Draws a number pad whose keys edit the text in `value` and report the result through `onChange`.
 * Touches arrive through `useKeyTouches`, hardware keys through a keyboard listener, and other
 * presses through the key's own `onPress`. These paths meet in `press`, which gets the next text
 * from `applyKey`. The parent holds the text and must pass it back as `value`, because the keypad
 * keeps no state of its own for it. Two refs carry what a later press or an undo needs to know
 * about earlier ones.
 */
import { tapFeedback } from '@quorvex/platform/haptics'
import { listenToKeyboard } from '@quorvex/platform/keyboard'
import { type Ref, useEffect, useEffectEvent, useRef } from 'react'
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useIsVeryLowWindow } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import { radius, spacing } from '../theme/tokens'
import { useFontAdjustedHeight } from '../theme/useFontAdjustedHeight'
import { applyKey, dropThousandsComma, type KeypadKey } from './keypadText'
import { useKeyTouches } from './useKeyTouches'

type KeypadProps = {
  value?: string
  onChange: (value: string) => void
  allowDecimal?: boolean
  allowNegative?: boolean
  maxLength?: number
  /**
   * Also called for keys that leave the text unchanged, unlike `onChange`.
   */
  onKeyPress?: (key: KeypadKey) => void
  /**
   * Without it, the keypad has no "Done" button and leaves Enter unused.
   */
  onDone?: () => void
  disabled?: boolean
  style?: StyleProp<ViewStyle>
  testID?: string
}

const DIGITS = [
  ['1', '2', '3'],
  ['4', '5', '6'],
  ['7', '8', '9'],
] as const

/** In lower windows, the keypad has two rows of keys instead of four, to leave space for the edited value. */
const MIN_HEIGHT_FOR_FOUR_ROWS = 640

const KEY_LABELS: Partial<Record<KeypadKey, string>> = {
  backspace: 'Delete',
  minus: 'Minus',
  '.': 'Decimal point',
}

/** Maps the key names of a hardware keyboard to this keypad's keys, where they differ. */
const HARDWARE_KEYS: Record<string, KeypadKey> = { Backspace: 'backspace', '-': 'minus', ',': '.' }

/**
 * A number pad that leaves the order book visible, which the system's keyboard would cover. It also accepts
 * keys from a hardware keyboard, where Enter means "Done".
 */
export function Keypad({
  value = '',
  onChange,
  allowDecimal = true,
  allowNegative = false,
  maxLength,
  onKeyPress,
  onDone,
  disabled = false,
  style,
  testID,
}: KeypadProps) {
  const { colors, mode } = useTheme().theme
  // With neither a minus nor a decimal point, a blank takes the first place, so that the 0 stays
  // in the middle column.
  const lastRow: (KeypadKey | 'blank')[] =
    allowNegative && allowDecimal
      ? ['minus', '0', '.', 'backspace']
      : [allowNegative ? 'minus' : allowDecimal ? '.' : 'blank', '0', 'backspace']
  const keys = [...DIGITS.flat(), ...lastRow]
  const hasTwoRows = useFontAdjustedHeight() < MIN_HEIGHT_FOR_FOUR_ROWS
  const isVeryLowWindow = useIsVeryLowWindow()
  // Two rows are split after the 6. The second then holds 7, 8, 9 and the last row, which makes
  // six keys, or seven if both the minus and the decimal point are allowed.
  const rows = hasTwoRows ? [keys.slice(0, 6), keys.slice(6)] : [...DIGITS, lastRow]

  /** The text up to and including its decimal point, if the player typed that as a comma. */
  const textWithComma = useRef<string>(undefined)
  /** The text before and after the last key press, to undo it. */
  const lastChange = useRef({ from: value, to: value })
  // Returns the new text, so that several presses before the next render can build on each other.
  // `typed` is the original character from a hardware keyboard, which tells a comma from a period.
  const press = (key: KeypadKey, text = value, typed?: string) => {
    tapFeedback()
    onKeyPress?.(key)
    // The mark counts while the text still begins with the part that ended in the comma. After
    // "12" and a comma, "12." is stored: "12.5" matches, but "12" doesn't, nor does a different
    // value from the parent.
    const hasComma = textWithComma.current !== undefined && text.startsWith(textWithComma.current)
    const next = applyKey(hasComma ? dropThousandsComma(text, key) : text, key, maxLength)
    // Recorded even if nothing changed. Otherwise, undoing a press without effect would take back
    // the one before it.
    lastChange.current = { from: text, to: next }
    if (next === text) return text
    if (key === '.') textWithComma.current = typed === ',' ? next : undefined
    onChange(next)
    return next
  }

  const touches = useKeyTouches<KeypadKey>({
    disabled,
    // `value` is the same for the whole batch, so each press gets the text that the previous one
    // returned. With "1" and the keys 2 and 3, the second press starts from "12". Starting from
    // `value` would lose the 2.
    onKeys: pressed => pressed.reduce((text, key) => press(key, text), value),
    onUndo: () => {
      // If the parent has changed the text since the last press, an undo would overwrite that
      // change, so it is skipped.
      if (value === lastChange.current.to) onChange(lastChange.current.from)
    },
  })

  const pad = useRef<View>(null)
  // Returns whether the keypad has a use for the key. As an effect event, it sees the current
  // props and text, although the listener is registered once on mount.
  const handleHardwareKey = useEffectEvent((typed: string) => {
    if (disabled) return false
    if (typed === 'Enter') onDone?.()
    // Searches the keys on display, so a comma becomes a decimal point if decimals are allowed,
    // and is ignored otherwise.
    const key = keys.find(each => each === (HARDWARE_KEYS[typed] ?? typed))
    if (key && key !== 'blank') press(key, value, typed)
    return key !== undefined || (typed === 'Enter' && onDone !== undefined)
  })
  useEffect(() => listenToKeyboard(pad.current, typed => handleHardwareKey(typed)), [])

  return (
    <View
      ref={pad}
      testID={testID}
      aria-disabled={disabled}
      style={[
        styles.pad,
        {
          backgroundColor: colors.raised,
          shadowOpacity: mode === 'dark' ? 0.14 : 0.05,
          opacity: disabled ? 0.5 : 1,
        },
        style,
      ]}
    >
      {onDone && (
        <View style={styles.head}>
          {/* In very low windows, the keypad may cover the edited field, so show the value here. */}
          {isVeryLowWindow && (
            <Text variant="num" style={styles.typed}>
              {value}
            </Text>
          )}
          <Pressable
            role="button"
            aria-label="Close the keypad"
            hitSlop={spacing.md}
            onPress={onDone}
            style={{ paddingHorizontal: spacing.sm, paddingVertical: 2 }}
          >
            <Text variant="bodyMedium" color="link">
              Done
            </Text>
          </Pressable>
        </View>
      )}
      <View {...touches.touchHandlers} style={styles.rows}>
        {rows.map(row => (
          <View key={row[0]} style={styles.row}>
            {row.map(key =>
              key === 'blank' ? (
                <View key={key} style={{ flex: 1 }} />
              ) : (
                <Key
                  key={key}
                  ref={touches.keyRef(key)}
                  name={key}
                  isHeld={touches.held.includes(key)}
                  disabled={disabled}
                  onPress={() => press(key)}
                />
              ),
            )}
          </View>
        ))}
      </View>
    </View>
  )
}

type KeyProps = {
  ref: Ref<View>
  name: KeypadKey
  isHeld: boolean
  disabled: boolean
  onPress: () => void
}

function Key({ ref, name, isHeld, disabled, onPress }: KeyProps) {
  const { colors } = useTheme().theme
  // These keys have no visible border or background. Their border is transparent instead of
  // missing, so they keep the same inner size as the others.
  const isPlain = name === 'minus' || name === 'backspace'
  return (
    <Pressable
      ref={ref}
      role="button"
      aria-label={KEY_LABELS[name] ?? name}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.key,
        !isPlain && { borderColor: colors.border, backgroundColor: colors.surface },
        (isHeld || pressed) && { backgroundColor: colors.surfaceMuted },
      ]}
    >
      {name === 'backspace' ? (
        <Icon name="chevron-left" size={22} color="textSecondary" />
      ) : (
        <Text variant="num" style={{ fontSize: 22, lineHeight: 26 }}>
          {name === 'minus' ? '−' : name}
        </Text>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  pad: {
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingTop: spacing.sm,
    paddingBottom: spacing.xs,
    shadowColor: '#000',
    shadowOffset: { width: 0, height: -2 },
    shadowRadius: 2,
  },
  head: { flexDirection: 'row', justifyContent: 'flex-end' },
  typed: { marginRight: 'auto', paddingHorizontal: spacing.sm, fontSize: 20, lineHeight: 25 },
  rows: { gap: spacing.sm },
  row: { flexDirection: 'row', gap: spacing.sm },
  key: {
    flex: 1,
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: 'transparent',
  },
})
