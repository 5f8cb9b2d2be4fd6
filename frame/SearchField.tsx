/*
 * Renders a search box that its caller controls: typing and the clear button both go through
 * `onChange`, and no text is kept here.
 */
import { Field, Icon } from '@quorvex/ui'

type SearchFieldProps = {
  /** What is searched: "Search teams". */
  label: string
  value: string
  onChange: (text: string) => void
  testID?: string
}

/**
 * The label is both placeholder and accessible name, so the field keeps its name once text hides
 * the placeholder.
 */
export function SearchField({ label, value, onChange, testID }: SearchFieldProps) {
  return (
    <Field
      testID={testID}
      aria-label={label}
      placeholder={label}
      value={value}
      onChangeText={onChange}
      autoCorrect={false}
      autoCapitalize="none"
      returnKeyType="search"
      prefix={<Icon name="search" size={18} color="textTertiary" />}
      trailing={
        value !== '' && (
          <Icon.Button
            icon="x"
            size={18}
            color="textSecondary"
            label="Clear search"
            reach={12}
            onPress={() => onChange('')}
          />
        )
      }
    />
  )
}
