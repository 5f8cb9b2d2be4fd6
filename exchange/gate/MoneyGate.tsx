import { useQuietLocationCheck } from '@quorvex/exchange/location'
import { Button, type ButtonVariant, usePressCover, VStack } from '@quorvex/ui'
import type { SpendOptions } from './decideMoneyGate'
import { GatePanel } from './GatePanel'
import type { PaymentApproval } from './paymentApproval'
import { SlipSignupCta } from './SlipSignupCta'
import { useMoneyGate } from './useMoneyGate'

type MoneyGateProps = Omit<SpendOptions, 'isSale'> & {
  amount: number
  commitLabel: string
  onCommit: (approval: PaymentApproval) => void
  loading?: boolean
  disabled?: boolean
  /** Closes the overlay that holds the gate. */
  onClose?: () => void
  /** What the player is about to buy or join. The sign-up prompt names it. */
  context?: string
  variant?: ButtonVariant
  testID?: string
}

/** The button that spends money, below a panel that explains a refusal. Visitors get a sign-up prompt. */
export function MoneyGate({
  amount,
  commitLabel,
  onCommit,
  loading,
  disabled = false,
  onClose,
  context,
  variant,
  testID,
  ...spend
}: MoneyGateProps) {
  const decision = useMoneyGate(amount, spend)
  useQuietLocationCheck()
  const { cover, pressCover } = usePressCover(decision.kind)
  if (decision.kind === 'signed_out') return <SlipSignupCta onClose={onClose} side={context} />
  return (
    // When the money arrives, the button can take the place of “Add funds”.
    <VStack onLayout={cover}>
      {/* A pending payment may already be subtracted, and the panel would wrongly report missing funds. */}
      {!loading && <GatePanel decision={decision} onClose={onClose} />}
      <Button
        title={commitLabel}
        variant={variant ?? (spend.marketType === 'FREE' ? 'save' : 'money')}
        size="lg"
        fullWidth
        disabled={disabled || !decision.canSpend}
        loading={loading}
        onPress={() => decision.canSpend && onCommit(decision.approval)}
        testID={testID}
      />
      {pressCover}
    </VStack>
  )
}
