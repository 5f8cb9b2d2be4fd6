import type { Pass, PayButton } from '@quorvex/exchange/gate'
import { Button } from '@quorvex/ui'
import type { ComponentProps } from 'react'

const CASH = { paidFrom: 'cash' } as Pass

/** In the place of the one that pays: nothing stands in the way, and the chosen balance pays. */
export function OpenPayButton({
  onPay,
  onAsk = onPay,
  title,
  disabled,
  loading,
}: ComponentProps<typeof PayButton>) {
  return <Button {...{ title, disabled, loading }} onPress={() => onAsk(CASH)} />
}
