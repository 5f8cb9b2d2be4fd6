import { Chip, Field, type FieldProps, HStack, Text, VStack } from '@quorvex/ui'

type AmountEntryProps = Pick<FieldProps, 'error' | 'onBlur'> & {
  typed: string
  amount: number
  /** Suggested amounts. */
  offers: { label: string; amount: number }[]
  onChange: (text: string) => void
}

/** Input for a transfer's amount, with buttons for suggested amounts. */
export function AmountEntry({ typed, amount, offers, onChange, ...field }: AmountEntryProps) {
  return (
    <VStack gap="xs">
      <Field
        label="Amount"
        variant="number"
        prefix={<Text variant="num">$</Text>}
        value={typed}
        onChangeText={onChange}
        // The blank hint reserves space for the error, so that the suggestions don't move when one appears.
        hint={offers.length > 0 && ' '}
        {...field}
      />
      <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
        {offers.map(offer => (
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
