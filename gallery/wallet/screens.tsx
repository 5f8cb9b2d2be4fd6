/*
 * Maps names to functions that render the wallet's screens on their own, outside the app's
 * navigation. Where a screen would report a result or ask to go elsewhere, the callbacks here only
 * show a toast, so what follows in the app doesn't happen. Some entries read the current player or
 * accounts through `useWallet`, so what they show depends on who is signed in.
 */
import { toast } from '@quorvex/ui'
import { useWallet } from '@quorvex/wallet/core'
import { AddCardForm } from '@quorvex/wallet/legacy/adding/AddCardForm'
import { LinkAccountForm } from '@quorvex/wallet/legacy/adding/LinkAccountForm'
import { DepositForm } from '@quorvex/wallet/legacy/deposit/DepositForm'
import { QuickDeposit } from '@quorvex/wallet/legacy/deposit/QuickDeposit'
import { PinAuth } from '@quorvex/wallet/legacy/pin/PinAuth'
import { PinEntry } from '@quorvex/wallet/legacy/pin/PinEntry'
import { PinSetup } from '@quorvex/wallet/legacy/pin/PinSetup'
import { Wallet } from '@quorvex/wallet/legacy/screen/Wallet'
import { WalletWalkthrough } from '@quorvex/wallet/legacy/setup/WalletWalkthrough'
import { WithdrawForm } from '@quorvex/wallet/legacy/withdraw/WithdrawForm'
import { placeholderOf } from '@quorvex/wallet/money'
import { AddACHForm } from '@quorvex/wallet/money/methods/adding/AddACHForm'
import { VerifyACHForm } from '@quorvex/wallet/money/methods/adding/VerifyACHForm'
import { resolveCheckoutLocation } from '@quorvex/wallet/money/transfers/resolveCheckoutLocation'
import type { ReactNode } from 'react'
import { ScrollView } from 'react-native'
import { KitInputs } from './KitInputs'
import { WalletIcons } from './WalletIcons'

/** Returns a callback that shows a toast, so that the gallery tells when a screen calls it. */
const showToast = (what: string) => () => toast.info(what)

/** The screens and components that the wallet's gallery offers, by name. */
export const SCREENS: Record<string, () => ReactNode> = {
  KitInputs,
  WalletWalkthrough: () => (
    <WalletWalkthrough
      onComplete={showToast('Set-up complete')}
      onExit={showToast('Left the set-up')}
    />
  ),
  // `onTransact` shows only the total, so the toast tells which amount the form has worked out.
  DepositForm: () => (
    <Scroller>
      <DepositForm
        onTransact={({ total_amount }) => toast.info(`To the checkout with ${total_amount}`)}
        onCancel={showToast('Cancelled')}
        onAddAccount={showToast('Add an account')}
      />
    </Scroller>
  ),
  // Calls a hook, so this entry must be rendered as a component, or called on every render of the
  // same one.
  Wallet: () => {
    const { player } = useWallet()
    return (
      <Wallet
        player={player}
        onClose={showToast('Closed')}
        resolveLocation={resolveCheckoutLocation}
      />
    )
  },
  WithdrawForm: () => (
    <Scroller>
      <WithdrawForm
        onTransact={({ total_amount }) => toast.info(`To the checkout with ${total_amount}`)}
        onCancel={showToast('Cancelled')}
        onVerifyAccount={showToast('Verify the account')}
        onAddAccount={showToast('Add an account')}
      />
    </Scroller>
  ),
  // The shortfall is fixed at 30, whatever the player's balance is.
  QuickDeposit: () => (
    <QuickDeposit
      shortfall={30}
      onClose={showToast('Closed')}
      onDeposit={({ total_amount }) => toast.info(`To the checkout with ${total_amount}`)}
      onCustomDeposit={showToast('Another amount')}
      onNeedsVerification={showToast('Verify first')}
      onNeedsSetup={showToast('Set up first')}
      onAddAccount={showToast('Add an account')}
    />
  ),
  // `void` drops the toast's return value, so the promise resolves to undefined at once. `loading`
  // stays false, so this entry doesn't show the form while it is busy.
  AddCardForm: () => (
    <Scroller>
      <AddCardForm loading={false} onSubmit={async () => void toast.info('To be stored')} />
    </Scroller>
  ),
  // Needs an account from the wallet, so the work is done in a component of its own below.
  LinkAccountForm: () => <LinkAccount />,
  AddACHForm: () => (
    <Scroller>
      <AddACHForm loading={false} onSubmit={async () => void toast.info('To be stored')} />
    </Scroller>
  ),
  VerifyACHForm: () => (
    <Scroller>
      <VerifyACHForm
        accountId=""
        loading={false}
        onSubmit={async () => void toast.info('To be checked')}
      />
    </Scroller>
  ),
  Icons: () => <WalletIcons />,
  PinSetup: () => <PinSetup onComplete={showToast('PIN agreed')} />,
  PinAuth: () => <PinAuth onAuthenticated={showToast('Unlocked')} />,
  // Shows two states of the same input below each other. The second has `autoFocus` off, so that
  // it doesn't take the focus from the first.
  PinEntry: () => (
    <>
      <PinEntry
        label="With an error"
        error="That PIN is not right."
        onComplete={showToast('Submitted')}
      />
      <PinEntry
        label="While it is checked"
        loading
        autoFocus={false}
        onComplete={showToast('Submitted')}
      />
    </>
  ),
}

/**
 * For forms that can be taller than the screen. The padding belongs to the content, so it scrolls
 * along with it.
 */
function Scroller({ children }: { children: ReactNode }) {
  return <ScrollView contentContainerStyle={{ padding: 16 }}>{children}</ScrollView>
}

function LinkAccount() {
  const placeholder = placeholderOf(useWallet().accounts)
  // Without a placeholder among the player's accounts there is nothing to link, and the entry
  // stays blank.
  if (!placeholder) return null
  return (
    <Scroller>
      <LinkAccountForm
        placeholderAccount={placeholder}
        onComplete={showToast('Linked')}
        onCancel={showToast('Cancelled')}
      />
    </Scroller>
  )
}
