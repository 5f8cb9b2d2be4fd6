import { Button } from '@quorvex/ui'
import type { ComponentProps } from 'react'
import type { MoneyGate } from './MoneyGate'
import type { PayButton } from './PayButton'
import type { Pass } from './pass'

const PROMO = { paidFrom: 'promo' } as Pass

/** Mock of `MoneyGate` that allows every payment. Its label shows the amount that it was given. */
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

/** Mock of `PayButton` that allows every payment. */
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
