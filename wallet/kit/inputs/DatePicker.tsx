/*
 * Shows a date in a button styled like an input and asks for another one in a dialog when pressed.
 * The component has no state of its own: the date comes in as `value` and a new one goes out
 * through `onChange`, so the parent must pass it back before the text changes. `mode` decides both
 * what the dialog asks for and how the button formats the date.
 */
import { askDate, type DateMode } from '@quorvex/platform/dateDialog'
import { Pressable } from 'react-native'
import { Text } from '../Text'
import { useTheme } from '../ThemeProvider'
import { LabelledInput } from './LabelledInput'

type DatePickerProps = {
  label?: string
  value?: Date
  onChange: (date: Date) => void
  minimumDate?: Date
  maximumDate?: Date
  mode?: DateMode
  disabled?: boolean
  placeholder?: string
  error?: string
  helperText?: string
  onPickerVisibilityChange?: (isVisible: boolean) => void
}

export function DatePicker({
  label,
  value,
  onChange,
  minimumDate,
  maximumDate,
  mode = 'date',
  disabled = false,
  placeholder = 'Select date',
  error,
  helperText,
  onPickerVisibilityChange,
}: DatePickerProps) {
  const { theme } = useTheme()
  const { surface, border, status, text } = theme.colors
  // The text is in US English whatever the device's language, but in the device's time zone, as
  // `FORMATS` names none.
  const shown = value ? value.toLocaleString('en-US', FORMATS[mode]) : placeholder

  const pick = async () => {
    onPickerVisibilityChange?.(true)
    // Without a value the dialog starts at the current time. That start value reaches the parent
    // only if the dialog returns it.
    const picked = await askDate({ mode, value: value ?? new Date(), minimumDate, maximumDate })
    onPickerVisibilityChange?.(false)
    if (picked) onChange(picked)
  }
  return (
    <LabelledInput label={label} error={error} helperText={helperText} fullWidth>
      <Pressable
        role="button"
        aria-label={label ? `${label}: ${shown}` : shown}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={() => void pick()}
        style={{
          width: '100%',
          paddingHorizontal: 16,
          paddingVertical: 12,
          borderWidth: 1,
          borderRadius: theme.borderRadius.md,
          borderColor: error ? status.error : border.input,
          backgroundColor: disabled ? surface.inputDisabled : surface.input,
        }}
      >
        <Text color={value ? 'primary' : 'tertiary'} style={disabled && { color: text.disabled }}>
          {shown}
        </Text>
      </Pressable>
    </LabelledInput>
  )
}

const DAY = { month: 'short', day: 'numeric', year: 'numeric' } as const
const TIME = { hour: '2-digit', minute: '2-digit' } as const
/**
 * Typed by `DateMode`, so a new mode needs a format before the code compiles.
 */
const FORMATS: Record<DateMode, Intl.DateTimeFormatOptions> = {
  date: DAY,
  time: TIME,
  datetime: { ...DAY, ...TIME },
}
