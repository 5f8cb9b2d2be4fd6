import { TextInput } from '@quorvex/wallet/kit'
import { amountText } from './depositRules'

type AmountInputProps = { value: string; onChange: (text: string) => void }

/** The sum of a deposit, large enough to be read at arm's length. */
export function AmountInput({ value, onChange }: AmountInputProps) {
  return (
    <TextInput
      aria-label="Amount"
      size="lg"
      fullWidth
      value={value}
      onChangeText={text => onChange(amountText(text))}
      placeholder="25"
      keyboardType="decimal-pad"
      inputMode="decimal"
      style={{ fontSize: 32, textAlign: 'center' }}
    />
  )
}
