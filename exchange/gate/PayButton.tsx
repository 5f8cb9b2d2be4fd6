import { useQuietLocationCheck } from '@quorvex/exchange/location'
import { Button, type ButtonProps, Sheet } from '@quorvex/ui'
import { useState } from 'react'
import type { Spend } from './decideMoneyGate'
import { MoneyGate } from './MoneyGate'
import type { Pass } from './pass'
import { useMoneyGate } from './useMoneyGate'

type PayButtonProps = Omit<ButtonProps, 'onPress'> & {
  spend: Spend & { amount: number }
  /** Names the sheet that tells what stands in the way. */
  about: string
  /** Names the price, for whoever pays there. */
  commitLabel: string
  onPay: (pass: Pass) => void
  /** Asks in a way of its own before it pays. */
  onAsk?: (pass: Pass) => void
  /** Closes the overlay that holds the button. */
  onLeave?: () => void
}

/** Pays at one press. Whoever may not, or would pay with another balance than the chosen one, reads that first. */
export function PayButton({
  spend,
  about,
  commitLabel,
  onPay,
  onAsk = onPay,
  onLeave,
  ...button
}: PayButtonProps) {
  const decision = useMoneyGate(spend.amount, spend)
  useQuietLocationCheck()
  const [isStopped, setIsStopped] = useState(false)
  const close = () => setIsStopped(false)
  const pay = (pass: Pass) => {
    close()
    onPay(pass)
  }
  return (
    <>
      <Button
        {...button}
        onPress={() => {
          if (decision.kind === 'ok' && decision.canSpend) onAsk(decision.pass)
          else setIsStopped(true)
        }}
      />
      <Sheet
        visible={isStopped}
        over={button.disabled && !button.loading && 'This isn’t on offer any more.'}
        onClose={close}
        title={about}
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
