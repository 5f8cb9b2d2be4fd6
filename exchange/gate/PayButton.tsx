import { useQuietLocationCheck } from '@quorvex/exchange/location'
import { Button, type ButtonProps, Sheet } from '@quorvex/ui'
import { useState } from 'react'
import type { SpendOptions } from './decideMoneyGate'
import { MoneyGate } from './MoneyGate'
import type { PaymentApproval } from './paymentApproval'
import { useMoneyGate } from './useMoneyGate'

type PayButtonProps = Omit<ButtonProps, 'onPress'> & {
  spend: SpendOptions & { amount: number }
  /** Title of the sheet that opens when the player can't simply pay. */
  sheetTitle: string
  /** Label of the pay button in that sheet. It names the price. */
  commitLabel: string
  onPay: (approval: PaymentApproval) => void
  /** Replaces `onPay` for a press on this button, for callers that ask for a confirmation first. */
  onConfirmFirst?: (approval: PaymentApproval) => void
  /** Closes the overlay that holds the button. */
  onLeave?: () => void
}

/**
 * Pays with a single press. A sheet opens instead if the player can't pay, or if another balance than the
 * chosen one would pay.
 */
export function PayButton({
  spend,
  sheetTitle,
  commitLabel,
  onPay,
  onConfirmFirst = onPay,
  onLeave,
  ...button
}: PayButtonProps) {
  const decision = useMoneyGate(spend.amount, spend)
  useQuietLocationCheck()
  const [isSheetOpen, setIsStopped] = useState(false)
  const close = () => setIsStopped(false)
  const pay = (approval: PaymentApproval) => {
    close()
    onPay(approval)
  }
  return (
    <>
      <Button
        {...button}
        onPress={() => {
          if (decision.kind === 'ok' && decision.canSpend) onConfirmFirst(decision.approval)
          else setIsStopped(true)
        }}
      />
      <Sheet
        visible={isSheetOpen}
        closedReason={button.disabled && !button.loading && 'This isn’t on offer any more.'}
        onClose={close}
        title={sheetTitle}
        size="compact"
      >
        <MoneyGate
          {...spend}
          commitLabel={commitLabel}
          loading={button.loading}
          disabled={button.disabled}
          onCommit={pay}
          onClose={() => {
            close()
            onLeave?.()
          }}
        />
      </Sheet>
    </>
  )
}
