import type { MarketType } from '@quorvex/api'
import { useQuietLocationCheck } from '@quorvex/exchange/location'
import type { BalanceKind } from '@quorvex/frame/player'
import { Button, type ButtonVariant, VStack } from '@quorvex/ui'
import { GatePanel } from './GatePanel'
import { SlipSignupCta } from './SlipSignupCta'
import { useMoneyGate } from './useMoneyGate'

type MoneyGateProps = {
  amount: number
  commitLabel: string
  onCommit: () => void
  loading?: boolean
  disabled?: boolean
  /** Closes the overlay that holds the gate. */
  onClose?: () => void
  /** What the player is about to take, for those who must sign up first. */
  context?: string
  variant?: ButtonVariant
  testID?: string
  marketType?: MarketType
  purse?: number
  /** Where the player's chosen balance has no say. */
  paidFrom?: BalanceKind
}

/** The button that spends money, or what stands in its way. */
export function MoneyGate({
  amount,
  commitLabel,
  onCommit,
  loading,
  disabled = false,
  onClose,
  context,
  marketType,
  purse,
  paidFrom,
  variant,
  testID,
}: MoneyGateProps) {
  const decision = useMoneyGate(amount, { marketType, purse, paidFrom })
  useQuietLocationCheck()
  if (decision.kind === 'signed_out') return <SlipSignupCta onClose={onClose} side={context} />
  return (
    <VStack>
      {/* A payment under way may have left the balance already: what is left isn't asked for it. */}
      {!loading && <GatePanel decision={decision} onClose={onClose} />}
      <Button
        title={commitLabel}
        variant={variant ?? (marketType === 'FREE' ? 'save' : 'money')}
        size="lg"
        fullWidth
        disabled={disabled || !decision.canSpend}
        loading={loading}
        onPress={onCommit}
        testID={testID}
      />
    </VStack>
  )
}
