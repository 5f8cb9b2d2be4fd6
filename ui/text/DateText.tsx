import { type DateFormat, type DateValue, formatDate } from './formatDate'
import { Text, type TextProps } from './Text'

type DateTextProps = TextProps & {
  value: DateValue
  format?: DateFormat
}

export function DateText({ value, format, ...textProps }: DateTextProps) {
  return (
    <Text variant="caption" color="textSecondary" {...textProps}>
      {formatDate(value, format)}
    </Text>
  )
}
