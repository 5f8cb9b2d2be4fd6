import { Button } from '@quorvex/ui'
import type { ComponentProps } from 'react'
import type { MoneyGate } from './MoneyGate'
import type { PayButton } from './PayButton'
import type { Pass } from './pass'

const PROMO = { paidFrom: 'promo' } as Pass

/** In the place of the gate before money: it lets everybody pass, and says what it was asked for. */
export function OpenGate({
  amount,
  marketType,
  commitLabel,
  onCommit,
  disabled,
  loading,
  testID,
}: ComponentProps<typeof MoneyGate>) {
  const title = `${commitLabel}, for ${amount}${marketType === 'FREE' ? ' in coins' : ''}`
  return <Button {...{ title, disabled, loading, testID }} onPress={() => onCommit(PROMO)} />
}

/** Likewise for the button that pays at one press. */
export function OpenPayButton({
  onPay,
  onAsk = onPay,
  title,
  disabled,
  loading,
  testID,
}: ComponentProps<typeof PayButton>) {
  return <Button {...{ title, disabled, loading, testID }} onPress={() => onAsk(PROMO)} />
}
