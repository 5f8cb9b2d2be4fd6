import { amountText } from '@quorvex/exchange/money'
import { TextInput } from '@quorvex/wallet/kit'

type AmountInputProps = {
  value: string
  placeholder?: string
  onChange: (text: string) => void
}

/** The sum of a transfer, large enough to be read at arm's length. */
export function AmountInput({ value, placeholder = '25', onChange }: AmountInputProps) {
  return (
    <TextInput
      aria-label="Amount"
      size="lg"
      fullWidth
      value={value}
      onChangeText={text => onChange(amountText(text))}
      placeholder={placeholder}
      keyboardType="decimal-pad"
      inputMode="decimal"
      style={{ fontSize: 32, textAlign: 'center' }}
    />
  )
}
