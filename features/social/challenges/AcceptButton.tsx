import type { MarketType } from '@quorvex/api'
import { GatePanel, useMoneyGate } from '@quorvex/exchange/gate'
import { Button, type ButtonProps, Sheet } from '@quorvex/ui'
import { useState } from 'react'

type AcceptButtonProps = Omit<ButtonProps, 'title'> & { title?: string; marketType?: MarketType }

/** Whoever may not take on real money reads why, and what helps. */
export function AcceptButton({
  title = 'Accept',
  marketType,
  onPress,
  ...button
}: AcceptButtonProps) {
  const decision = useMoneyGate(0, { isAcceptance: true, marketType })
  const [isStopped, setIsStopped] = useState(false)
  const close = () => setIsStopped(false)
  return (
    <>
      <Button
        {...button}
        title={title}
        variant="money"
        onPress={decision.canSpend ? onPress : () => setIsStopped(true)}
        style={{ flex: 1 }}
      />
      <Sheet
        visible={isStopped && !decision.canSpend}
        onClose={close}
        title="Accept challenge"
        size="compact"
      >
        <GatePanel decision={decision} onClose={close} />
      </Sheet>
    </>
  )
}
