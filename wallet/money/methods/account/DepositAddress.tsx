/*
 * Shows a crypto account's deposit address as selectable text, with a warning about what may be
 * sent there and a button that copies it. A toast reports whether copying worked.
 */
import type { CryptoDetail } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { copyText } from '@quorvex/platform/clipboard'
import { Button, Card, Text } from '@quorvex/ui'
import { toast } from '@quorvex/wallet/kit'
import { ONLY_USDC } from '../adding/networks'

/** Shows the address to which the player sends USDC. */
export function DepositAddress({ deposit_address }: Pick<CryptoDetail, 'deposit_address'>) {
  const copy = async () => {
    try {
      // The success toast has to wait for this, or it would also appear when copying fails.
      await copyText(deposit_address)
      toast.success('Address copied')
    } catch (failure) {
      // Failures end here, which is why the button can ignore the promise that copy returns.
      toast.error(errorMessage(failure))
    }
  }
  return (
    <Card gap="sm">
      <Text variant="label" color="textSecondary">
        Deposit address
      </Text>
      <Text variant="num" selectable>
        {deposit_address}
      </Text>
      <Text variant="caption" color="textSecondary">
        {ONLY_USDC}
      </Text>
      <Button
        title="Copy address"
        fullWidth
        variant="secondary"
        leftIcon="copy"
        onPress={() => void copy()}
      />
    </Card>
  )
}
