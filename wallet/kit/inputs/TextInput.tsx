/*
 * Renders a labelled, themed text field that can open a custom keyboard in place of the system's.
 * On focus it gives the keyboard manager its element, a text listener and its current value, then
 * publishes itself as the field that a KeyboardAwareScrollView scrolls to. On blur it withdraws
 * only that publication and leaves the manager alone. A separate function derives the box style
 * from the theme, size and state.
 */
import {
  FormattedInput,
  type FormattedInputProps,
  fontFamily,
  useAreFieldsLocked,
} from '@quorvex/ui'
import { useContext, useState } from 'react'
import { Keyboard } from 'react-native'
import {
  type CustomKeyboardKind,
  KeyboardManagerContext,
} from '../keyboard/KeyboardManagerProvider'
import {
  type FieldPosition,
  keyboardAwareFocusedInput,
  type Measurable,
  measurePosition,
} from '../keyboard/position'
import { useTheme } from '../ThemeProvider'
import type { KitTheme } from '../themes'
import { LabelledInput } from './LabelledInput'

export type KitTextInputProps = FormattedInputProps & {
  label?: string
  error?: string
  helperText?: string
  size?: keyof typeof BOX_SIZES
  fullWidth?: boolean
  disabled?: boolean
  /** The custom keyboard to use instead of the system's. Needs a `KeyboardManagerProvider`. */
  customKeyboard?: CustomKeyboardKind
  /** Receives the field's position in the window when it gains focus. */
  onFocusPosition?: (position: FieldPosition) => void
}

/**
 * The entries name steps of the theme's scales, not pixels. With the kit's themes, sm gives a
 * horizontal padding of 12, a vertical one of 6, a font size of 12 and a radius of 4. The names
 * stay literal types, so boxStyle can index the scales with them.
 */
export const BOX_SIZES = {
  sm: { paddingX: 'sm', paddingY: 'xs', fontSize: 'sm', radius: 'sm' },
  md: { paddingX: 'md', paddingY: 'sm', fontSize: 'md', radius: 'md' },
  lg: { paddingX: 'lg', paddingY: 'md', fontSize: 'lg', radius: 'lg' },
} as const

export function TextInput({
  label,
  error,
  helperText,
  size = 'md',
  fullWidth = false,
  disabled = false,
  style,
  onFocus,
  onBlur,
  customKeyboard,
  onFocusPosition,
  ...input
}: KitTextInputProps) {
  const { theme } = useTheme()
  const isSending = useAreFieldsLocked()
  const [isFocused, setIsFocused] = useState(false)
  const manager = useContext(KeyboardManagerContext)
  const openCustomKeyboard = (field: Measurable) => {
    if (!manager || !customKeyboard) return
    // Close the system's keyboard if another field has left it open. Otherwise, keep this field's focus.
    if (Keyboard.isVisible()) Keyboard.dismiss()
    manager.showCustomKeyboard(customKeyboard, { current: field })
    // Register the listener first: otherwise the previous field would receive this field's text.
    manager.registerOnChangeText(text => input.onChangeText?.(text))
    // Replaces the previous field's text, so that the first key edits this field's: with 150 in
    // it, the delete key gives 15. This also calls the listener just registered, so onChangeText
    // runs once on focus with the field's own value.
    manager.setCurrentValue(input.value ?? '')
  }
  const width = fullWidth && ({ width: '100%' } as const)

  return (
    <LabelledInput
      label={label}
      error={error}
      helperText={helperText}
      fullWidth={fullWidth}
      labelGap={8}
    >
      <FormattedInput
        aria-label={label}
        editable={!disabled && !isSending}
        showSoftInputOnFocus={!(manager && customKeyboard)}
        placeholderTextColor={theme.colors.text.placeholder}
        {...input}
        onFocus={event => {
          setIsFocused(true)
          const field = event.currentTarget
          openCustomKeyboard(field)
          keyboardAwareFocusedInput.current = field
          // The measurement resolves a promise, so the position arrives after onFocus has run.
          if (onFocusPosition) void measurePosition(field).then(onFocusPosition)
          onFocus?.(event)
        }}
        onBlur={event => {
          setIsFocused(false)
          // The next field may have gained focus before this one lost it.
          if (keyboardAwareFocusedInput.current === event.currentTarget) {
            keyboardAwareFocusedInput.current = null
          }
          onBlur?.(event)
        }}
        style={[boxStyle(theme, size, { isFocused, error, disabled }), width, style]}
      />
    </LabelledInput>
  )
}

type BoxState = { isFocused: boolean; error?: string; disabled: boolean }

/** Returns the style that text fields and dropdowns share. */
export function boxStyle(
  { colors, spacing, borderRadius, typography }: KitTheme,
  size: keyof typeof BOX_SIZES,
  { isFocused, error, disabled }: BoxState,
) {
  const { paddingX, paddingY, fontSize, radius } = BOX_SIZES[size]
  const { surface, border, status, text } = colors
  // An error colours the border even while the field has focus. An empty error string counts as
  // none.
  return {
    paddingHorizontal: spacing[paddingX],
    paddingVertical: spacing[paddingY],
    borderRadius: borderRadius[radius],
    borderWidth: 1,
    borderColor: error ? status.error : isFocused ? border.focus : border.input,
    backgroundColor: disabled ? surface.inputDisabled : surface.input,
    color: disabled ? text.disabled : text.primary,
    fontFamily: fontFamily.regular,
    fontSize: typography.fontSize[fontSize],
  }
}
