/*
 * Ends the setup with a summary of the wallet's limits. `isComplete` selects between a success
 * message with the balance and a plain introduction to the limits, while the note and the
 * summaries below are the same for both. The values come from `useWallet`, and the button calls
 * `onFinish` in either case.
 */
import { formatCurrency, useWallet } from '@quorvex/wallet/core'
import { Button, CheckCircleIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import { DepositLimitSummary } from '../limits/DepositLimitSummary'
import { WithdrawLimitSummary } from '../limits/WithdrawLimitSummary'
import { StepFrame, StepHeading } from './StepFrame'

/**
 * `isComplete` changes only the texts, the icon and the balance card. It does not stop the player
 * from finishing, so someone who skipped the deposit can still leave through this step.
 */
type LimitsStepProps = { isComplete: boolean; onFinish: () => void }

export function LimitsStep({ isComplete, onFinish }: LimitsStepProps) {
  // Each of these can be missing, and then its card or summary is left out. A balance object
  // without an amount is shown as zero.
  const { balance, depositLimit, withdrawLimit } = useWallet()
  const { status } = useTheme().theme.colors
  return (
    <StepFrame
      footer={
        <Button fullWidth onPress={onFinish}>
          {isComplete ? 'Start Trading!' : 'Got It'}
        </Button>
      }
    >
      {isComplete ? (
        <>
          <View style={{ alignItems: 'center' }}>
            <CheckCircleIcon size={72} bgColor={status.success} />
          </View>
          <StepHeading
            title="You're All Set!"
            text="Your wallet is fully configured and ready to use."
          />
          {balance && (
            <View variant="card" padding="md" gap="xs" bordered style={{ alignItems: 'center' }}>
              <Text color="secondary">Current Balance</Text>
              <Text variant="h1" color="link">
                {formatCurrency(balance.balance ?? 0)}
              </Text>
            </View>
          )}
        </>
      ) : (
        <StepHeading
          title="Your Limits"
          text="Here's an overview of your wallet limits. These are dynamic and increase as you build successful transaction history."
        />
      )}
      <View padding="md" gap="xs" rounded="lg" style={{ backgroundColor: status.infoSubtle }}>
        <Text semibold>Limits Are Dynamic</Text>
        <Text color="secondary">
          Your deposit and withdrawal limits automatically increase as you build a positive
          transaction history. The more you use your wallet responsibly, the higher your limits
          grow.
        </Text>
      </View>
      {depositLimit && <DepositLimitSummary depositLimit={depositLimit} />}
      {withdrawLimit && <WithdrawLimitSummary withdrawLimit={withdrawLimit} />}
    </StepFrame>
  )
}
