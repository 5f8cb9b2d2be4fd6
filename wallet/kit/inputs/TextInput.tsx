import { fontFamily } from '@quorvex/ui'
import { type Ref, useState } from 'react'
import { TextInput as PlatformTextInput, type TextInputProps, View } from 'react-native'
import { Text } from './Text'
import { useTheme } from './ThemeProvider'
import type { KitTheme } from './themes'

export type FieldPlace = { x: number; y: number; width: number; height: number }

export type KitTextInputProps = TextInputProps & {
  ref?: Ref<PlatformTextInput>
  label?: string
  error?: string
  helperText?: string
  size?: keyof typeof BOX_SIZES
  fullWidth?: boolean
  disabled?: boolean
  /** Where the field lies in the window when it gains the focus. */
  onFocusPosition?: (place: FieldPlace) => void
}

export const BOX_SIZES = {
  sm: { side: 'sm', ends: 'xs', letters: 'sm', corner: 'sm' },
  md: { side: 'md', ends: 'sm', letters: 'md', corner: 'md' },
  lg: { side: 'lg', ends: 'md', letters: 'lg', corner: 'lg' },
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
  onFocusPosition,
  ...input
}: KitTextInputProps) {
  const { theme } = useTheme()
  const [isFocused, setIsFocused] = useState(false)
  const width = fullWidth && ({ width: '100%' } as const)

  return (
    <View style={width}>
      {label && (
        <Text variant="label" color={error ? 'error' : 'secondary'} style={{ marginBottom: 8 }}>
          {label}
        </Text>
      )}
      <PlatformTextInput
        aria-label={label}
        editable={!disabled}
        placeholderTextColor={theme.colors.text.placeholder}
        {...input}
        onFocus={event => {
          setIsFocused(true)
          if (onFocusPosition) {
            event.currentTarget.measureInWindow((x, y, wide, height) =>
              onFocusPosition({ x, y, width: wide, height }),
            )
          }
          onFocus?.(event)
        }}
        onBlur={event => {
          setIsFocused(false)
          onBlur?.(event)
        }}
        style={[boxStyle(theme, size, { isFocused, error, disabled }), width, style]}
      />
      {(error || helperText) && (
        <Text
          variant="caption"
          color={error ? 'error' : 'tertiary'}
          role={error ? 'alert' : undefined}
          style={{ marginTop: 4 }}
        >
          {error || helperText}
        </Text>
      )}
    </View>
  )
}

type BoxState = { isFocused: boolean; error?: string; disabled: boolean }

/** The look that all boxes share into which something is entered. */
export function boxStyle(
  { colors, spacing, borderRadius, typography }: KitTheme,
  size: keyof typeof BOX_SIZES,
  { isFocused, error, disabled }: BoxState,
) {
  const { side, ends, letters, corner } = BOX_SIZES[size]
  const { surface, border, status, text } = colors
  return {
    paddingHorizontal: spacing[side],
    paddingVertical: spacing[ends],
    borderRadius: borderRadius[corner],
    borderWidth: 1,
    borderColor: error ? status.error : isFocused ? border.focus : border.input,
    backgroundColor: disabled ? surface.inputDisabled : surface.input,
    color: disabled ? text.disabled : text.primary,
    fontFamily: fontFamily.regular,
    fontSize: typography.fontSize[letters],
  }
}
