import { Button } from '@quorvex/ui'
import type { ComponentProps } from 'react'
import type { MoneyGate } from './MoneyGate'
import type { PayButton } from './PayButton'
import type { PaymentApproval } from './paymentApproval'

const PROMO_APPROVAL = { paidFrom: 'promo' } as PaymentApproval

/** Mock of `MoneyGate` that allows every payment. Its label shows the amount that it was given. */
export function MockMoneyGate({
  amount,
  marketType,
  commitLabel,
  onCommit,
  disabled,
  loading,
  testID,
}: ComponentProps<typeof MoneyGate>) {
  const title = `${commitLabel}, for ${amount}${marketType === 'FREE' ? ' in coins' : ''}`
  return (
    <Button {...{ title, disabled, loading, testID }} onPress={() => onCommit(PROMO_APPROVAL)} />
  )
}

/** Mock of `PayButton` that allows every payment. */
export function MockPayButton({
  onPay,
  onConfirmFirst = onPay,
  title,
  disabled,
  loading,
  testID,
}: ComponentProps<typeof PayButton>) {
  return (
    <Button
      {...{ title, disabled, loading, testID }}
      onPress={() => onConfirmFirst(PROMO_APPROVAL)}
    />
  )
}
