import { Chip, Field, type FieldProps, HStack, Text, VStack } from '@quorvex/ui'

type AmountEntryProps = Pick<FieldProps, 'error' | 'onBlur'> & {
  text: string
  amount: number
  /** Suggested amounts. */
  suggestions: { label: string; amount: number }[]
  onChange: (text: string) => void
}

/** Input for a transfer's amount, with buttons for suggested amounts. */
export function AmountEntry({ text, amount, suggestions, onChange, ...field }: AmountEntryProps) {
  return (
    <VStack gap="xs">
      <Field
        label="Amount"
        variant="number"
        prefix={<Text variant="num">$</Text>}
        value={text}
        onChangeText={onChange}
        // The blank hint reserves space for the error, so that the suggestions don't move when one appears.
        hint={suggestions.length > 0 && ' '}
        {...field}
      />
      <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
        {suggestions.map(offer => (
          <Chip
            key={offer.label}
            label={offer.label}
            selected={offer.amount === amount}
            onPress={() => onChange(String(offer.amount))}
          />
        ))}
      </HStack>
    </VStack>
  )
}
