import type { PaymentTransaction } from '@quorvex/api'
import { Button, useTheme } from '@quorvex/ui'
import { openRedirect, useBlockedPage } from './redirectPage'
import { TransferProgress } from './TransferProgress'
import type { Transfer } from './useTransfer'

type AtProvider = Pick<Transfer, 'checkNow' | 'cancel'> & {
  payment: PaymentTransaction
  /** As a message calls it: "deposit". */
  name: string
  /** How much is to be approved. */
  money: string
}

/** What a sheet shows while the player is at a provider's page, with the ways on for whoever has closed it. */
export function atProvider({ payment, name, money, checkNow, cancel }: AtProvider) {
  return {
    title: 'Finish at your bank',
    footer: (
      <>
        <Button title="I finished — check now" fullWidth onPress={() => void checkNow(payment)} />
        <OpenAgain {...payment} />
        <Button
          title={`Cancel this ${name}`}
          variant="ghost"
          fullWidth
          onPress={() => void cancel(payment)}
        />
      </>
    ),
    children: (
      <TransferProgress
        message={`Approve ${money} in the window that opened, then come back. This screen updates on its own.`}
      />
    ),
  }
}

/** For whoever has closed the window too early. */
function OpenAgain({ redirect_url = '' }: PaymentTransaction) {
  const { theme } = useTheme()
  // Then the way there stands above.
  if (useBlockedPage()) return null
  const open = () => void openRedirect(redirect_url, theme).catch(() => undefined)
  return <Button title="Open the window again" variant="secondary" fullWidth onPress={open} />
}
