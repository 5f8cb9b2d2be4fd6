/*
 * Lets the player create a PIN, or confirms that one exists. `PinSetup` collects the PIN,
 * `attempt` runs `onSetPin` with it, and the resulting busy state and error go back into
 * `PinSetup`.
 */
import { Text, useTheme, View } from '@quorvex/wallet/kit'
import { PinSetup } from '../pin/PinSetup'
import { StepDone, StepFrame, StepHeading } from './StepFrame'
import { useAttempt } from './useAttempt'

type PinStepProps = {
  hasPin: boolean
  /**
   * Must return the promise of the whole operation, because `attempt` follows it.
   */
  onSetPin: (pin: string) => Promise<void>
  onContinue: () => void
}

export function PinStep({ hasPin, onSetPin, onContinue }: PinStepProps) {
  const { status } = useTheme().theme.colors
  const { isBusy, error, attempt } = useAttempt('Failed to set PIN')
  // Comes after the hooks, which React needs in the same order on each render, also when `hasPin`
  // changes while the step is open.
  if (hasPin) {
    return (
      <StepDone title="PIN Set" text="Your wallet is secured with a PIN" onContinue={onContinue} />
    )
  }
  return (
    <StepFrame>
      <PinSetup loading={isBusy} error={error} onComplete={pin => attempt(() => onSetPin(pin))} />
      <StepHeading
        title="Secure Your Wallet"
        text="We take security SERIOUSLY. Create a PIN to protect your wallet."
      />
      <View
        padding="md"
        gap="xs"
        rounded="lg"
        style={{ borderWidth: 1, borderColor: status.error, backgroundColor: status.errorSubtle }}
      >
        <Text semibold color="error">
          Important
        </Text>
        <Text>
          Your PIN cannot be reset. Please remember it. You will need it every time you access your
          wallet.
        </Text>
      </View>
    </StepFrame>
  )
}
