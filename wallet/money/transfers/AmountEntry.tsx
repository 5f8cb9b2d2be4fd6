import { Chip, Field, type FieldProps, HStack, Text, VStack } from '@quorvex/ui'

type AmountEntryProps = Pick<FieldProps, 'error' | 'onBlur'> & {
  typed: string
  amount: number
  /** Amounts that take one press. */
  offers: { label: string; amount: number }[]
  onChange: (text: string) => void
}

/** The sum of a transfer, typed or picked. */
export function AmountEntry({ typed, amount, offers, onChange, ...field }: AmountEntryProps) {
  return (
    <VStack gap="xs">
      <Field
        label="Amount"
        variant="number"
        prefix={<Text variant="num">$</Text>}
        value={typed}
        onChangeText={onChange}
        // A message that comes or goes takes no other room than what parts the two rows.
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
