/*
 * Passes typed text through `cleanAmountInput` before the caller gets it. The input keeps no text
 * itself, so the caller must store the result and return it as `value`.
 */
import { cleanAmountInput } from '@quorvex/exchange/money'
import { TextInput } from '@quorvex/wallet/kit'

type AmountInputProps = {
  value: string
  placeholder?: string
  onChange: (text: string) => void
}

/** A large input for the amount of a transfer. */
export function AmountInput({ value, placeholder = '25', onChange }: AmountInputProps) {
  return (
    <TextInput
      aria-label="Amount"
      size="lg"
      fullWidth
      value={value}
      onChangeText={text => onChange(cleanAmountInput(text))}
      placeholder={placeholder}
      keyboardType="decimal-pad"
      inputMode="decimal"
      style={{ fontSize: 32, textAlign: 'center' }}
    />
  )
}
