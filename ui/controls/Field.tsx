import { selectedState } from '@quorvex/platform/selectedState'
import { type ReactNode, useImperativeHandle, useRef, useState } from 'react'
import {
  Platform,
  Pressable,
  type StyleProp,
  type TextInput,
  type TextInputProps,
  type TextStyle,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import { Box } from '../layout/Box'
import { useFocusAfterSlideIn } from '../overlays/SlideInGuard'
import { AnnouncedOnce } from '../overlays/Toasts'
import { useKeepUncovered } from '../overlays/uncoveredViews'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { palette, radius, spacing, typography } from '../theme/tokens'
import { Chip } from './Chip'
import { useAreFieldsLocked } from './Fieldset'
import { FormattedInput, type FormattedInputProps } from './FormattedInput'

type QuickAmount = number | { amount: number; label: string }

export type FieldProps = Omit<FormattedInputProps, 'style'> & {
  label?: string
  hint?: ReactNode
  error?: string
  variant?: 'text' | 'number' | 'stake'
  prefix?: ReactNode
  trailing?: ReactNode
  /** Shows the value on a button instead of in a text input, because the app's own `Keypad` edits it. */
  virtual?: { selected: boolean; onSelect: () => void }
  quickAmounts?: QuickAmount[]
  onQuickAmount?: (amount: number) => void
  maxAmount?: number
  style?: StyleProp<ViewStyle>
  inputStyle?: StyleProp<ViewStyle>
  /** The style of the typed text. `inputStyle` is for the box around it. */
  textStyle?: StyleProp<TextStyle>
}

export function Field({
  ref,
  autoFocus = false,
  label,
  hint,
  error,
  variant = 'text',
  prefix,
  trailing,
  virtual,
  quickAmounts = [],
  onQuickAmount,
  maxAmount,
  style,
  inputStyle,
  textStyle,
  ...input
}: FieldProps) {
  const { colors } = useTheme().theme
  const isSending = useAreFieldsLocked()
  const [hasFocus, setHasFocus] = useState(false)
  const isFocused = virtual ? virtual.selected : hasFocus
  const isNumeric = variant !== 'text'
  const field = useRef<View>(null)
  const textInput = useRef<TextInput>(null)
  useImperativeHandle(ref, () => textInput.current as TextInput)
  useFocusAfterSlideIn(autoFocus, () => textInput.current?.focus())
  useKeepUncovered(field, (isFocused || Boolean(error)) && 'typed')
  const inputHeight = useInputHeight(input)
  // The padding shrinks as the border grows, so that the field keeps its height.
  const border = isFocused || error ? 2 : 1

  return (
    <Box ref={field} gap="xs" style={style}>
      {label && (
        <Text variant="label" color="textSecondary">
          {label}
        </Text>
      )}
      <View
        style={[
          {
            flexDirection: 'row',
            alignItems: 'center',
            gap: spacing.sm,
            minHeight: 48,
            paddingHorizontal: spacing.md,
            paddingVertical: 2 - border,
            borderRadius: radius.sm,
            borderWidth: border,
            borderColor: error
              ? colors.negative
              : isFocused
                ? colors.borderFocus
                : colors.borderStrong,
            backgroundColor: colors.surface,
          },
          inputStyle,
        ]}
      >
        {prefix}
        {virtual ? (
          <VirtualInput {...virtual} {...input} label={label} isNumeric={isNumeric} />
        ) : (
          <FormattedInput
            ref={textInput}
            aria-label={label}
            placeholderTextColor={colors.textTertiary}
            keyboardType={isNumeric ? 'decimal-pad' : undefined}
            inputMode={isNumeric && !input.keyboardType ? 'decimal' : undefined}
            // In browsers, the field keeps the focus after Enter. The player may press it too early, and then
            // goes on typing.
            {...(Platform.OS === 'web' && input.onSubmitEditing && { blurOnSubmit: false })}
            // Otherwise browsers restore the text of a textarea when the page reloads, even after its player
            // has signed out.
            autoComplete={input.multiline ? 'off' : undefined}
            {...input}
            editable={!isSending && input.editable !== false}
            onFocus={event => {
              setHasFocus(true)
              input.onFocus?.(event)
            }}
            onBlur={event => {
              setHasFocus(false)
              input.onBlur?.(event)
            }}
            style={[
              inputFont(isNumeric),
              {
                flex: 1,
                minWidth: 0,
                ...inputHeight,
                paddingVertical: spacing.sm,
                color: colors.text,
              },
              textStyle,
            ]}
          />
        )}
        {trailing}
      </View>
      {variant === 'stake' && (quickAmounts.length > 0 || maxAmount !== undefined) && (
        <QuickAmounts amounts={quickAmounts} maxAmount={maxAmount} onPick={onQuickAmount} />
      )}
      {error ? <ErrorLine key={error}>{error}</ErrorLine> : <Hint>{hint}</Hint>}
    </Box>
  )
}

/** Returns the height for the requested number of lines at the device's font size. */
function useInputHeight({ multiline, numberOfLines = 1 }: TextInputProps) {
  const { fontScale } = useWindowDimensions()
  if (!multiline) return { minHeight: 24 }
  const lines = numberOfLines * typography.body.lineHeight * fontScale
  const verticalPadding = 2 * spacing.sm
  // The field grows with a longer text to one and a half times this height, then it scrolls.
  return {
    minHeight: lines + verticalPadding,
    maxHeight: 1.5 * lines + verticalPadding,
    textAlignVertical: 'top',
  } as const
}

function inputFont(isNumeric: boolean) {
  const { fontFamily, fontSize } = typography[isNumeric ? 'num' : 'body']
  return { fontFamily, fontSize }
}

type VirtualInputProps = {
  selected: boolean
  onSelect: () => void
  label?: string
  value?: string
  placeholder?: string
  isNumeric: boolean
}

function VirtualInput({
  selected,
  onSelect,
  label,
  value,
  placeholder,
  isNumeric,
}: VirtualInputProps) {
  const spoken = value || 'empty'
  return (
    <Pressable
      role="button"
      aria-label={label ? `${label}. ${spoken}` : spoken}
      {...selectedState(selected)}
      onPress={onSelect}
      style={{ flex: 1, minHeight: 24, paddingVertical: spacing.sm }}
    >
      <Text
        variant={isNumeric ? 'num' : 'body'}
        color={value ? 'text' : 'textTertiary'}
        numberOfLines={1}
      >
        {value || placeholder}
      </Text>
    </Pressable>
  )
}

type QuickAmountsProps = {
  amounts: QuickAmount[]
  maxAmount?: number
  onPick?: (amount: number) => void
}

function QuickAmounts({ amounts, maxAmount, onPick }: QuickAmountsProps) {
  return (
    <View
      style={{
        flexDirection: 'row',
        flexWrap: 'wrap',
        alignItems: 'center',
        gap: spacing.sm,
        marginTop: 2,
      }}
    >
      {amounts.map(quick => {
        const { amount, label } = typeof quick === 'number' ? { amount: quick, label: '' } : quick
        const dollars = `$${Number.isInteger(amount) ? amount : amount.toFixed(2)}`
        return (
          <Chip
            key={`${label}${amount}`}
            size="sm"
            label={label ? `${label} · ${dollars}` : dollars}
            onPress={() => onPick?.(amount)}
          />
        )
      })}
      {maxAmount !== undefined && (
        <Pressable
          role="button"
          onPress={() => onPick?.(maxAmount)}
          style={{ padding: 6, margin: -6 }}
        >
          <Text variant="bodyMedium" color="link" style={{ fontSize: 14 }}>
            Max
          </Text>
        </Pressable>
      )}
    </View>
  )
}

function ErrorLine({ children }: { children: string }) {
  const { mode, colors } = useTheme().theme
  // On a dark sheet, the theme's red has too little contrast for small text.
  const ink = mode === 'dark' ? palette.red350 : colors.negative
  return (
    <AnnouncedOnce text={children} style={{ flexDirection: 'row', alignItems: 'center', gap: 6 }}>
      <Icon name="circle-alert" size={14} color="negative" />
      <Text variant="caption" style={{ flex: 1, color: ink }}>
        {children}
      </Text>
    </AnnouncedOnce>
  )
}

function Hint({ children }: { children: ReactNode }) {
  if (typeof children !== 'string') return children
  return (
    <Text variant="caption" color="textSecondary">
      {children}
    </Text>
  )
}
