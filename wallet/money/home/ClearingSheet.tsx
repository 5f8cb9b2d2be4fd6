/*
 * Explains what clearing means and shows the player's own instant limit figures beneath. The
 * figures come from `useWalletMoney`, the same hook that the wallet's home uses.
 */
import { Button, Card, Divider, KeyValueRow, Sheet, Text, VStack } from '@quorvex/ui'
import { MoneyOrDash } from './StatCard'
import { useWalletMoney } from './useWalletMoney'

type ClearingSheetProps = { visible: boolean; onClose: () => void }

export function ClearingSheet({ visible, onClose }: ClearingSheetProps) {
  // While this is undefined, each `depositLimit && …` below is undefined too, and `MoneyOrDash`
  // shows a dash. Once it has loaded, a missing field counts as 0, so the row shows an amount. The
  // last row is also kept from going below zero: an `instant_available` of -20 appears as 0. Keep
  // the `&&` before the fallback, or limits that haven't loaded would look like zero.
  const { depositLimit } = useWalletMoney()
  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="About clearing"
      footer={<Button title="Got it" fullWidth onPress={onClose} />}
    >
      <VStack gap="lg">
        <Text>
          When you deposit, it takes a few days for your bank to make the transfer final. Until then
          the deposit is clearing.
        </Text>
        <Card tone="sunken" gap="sm">
          <Text>You can trade with it, up to your instant limit.</Text>
          <Text>You can't withdraw it — only cleared money can be withdrawn.</Text>
          <Text>Winnings from a trade are withdrawable right away.</Text>
        </Card>
        <Card gap="xs">
          <KeyValueRow
            label="Your instant limit"
            value={<MoneyOrDash amount={depositLimit && (depositLimit.instant_limit ?? 0)} />}
          />
          <KeyValueRow
            label="Clearing right now"
            value={<MoneyOrDash amount={depositLimit && (depositLimit.instant_deposits ?? 0)} />}
          />
          <Divider />
          <KeyValueRow
            label="Available instantly on your next deposit"
            value={
              <MoneyOrDash
                amount={depositLimit && Math.max(0, depositLimit.instant_available ?? 0)}
              />
            }
          />
        </Card>
        <Text variant="caption" color="textSecondary">
          Your instant limit is set by Quorvex and can rise with your account history.
        </Text>
      </VStack>
    </Sheet>
  )
}
