/*
 * Leads the player through linking a bank: choose an address, start the link, log in on the
 * provider's page and see the result. `useAccountLink` holds the step, the page's URL and the
 * error, while the form itself holds just the address. `start` has to succeed first, because it
 * supplies the page. `finish` then shows that page and polls the account until the outcome
 * replaces the form.
 */
import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { Announced } from '@quorvex/platform/Announced'
import { BANK_LINK_SAFETY_URL } from '@quorvex/settings'
import {
  Button,
  CheckCircleIcon,
  OutsideLink,
  Text,
  useTheme,
  View,
  XCircleIcon,
} from '@quorvex/wallet/kit'
import { AddressSelector, RedirectWebView } from '@quorvex/wallet/money'
import { useState } from 'react'
import { useAccountLink } from './useAccountLink'

type LinkAccountFormProps = {
  /** The account that becomes the linked bank. */
  placeholderAccount: PaymentAccount
  /**
   * Called when the player closes the result of a successful link, not at the moment when the link
   * succeeds.
   */
  onComplete: (account: PaymentAccount) => void
  /**
   * Called by the Cancel button and also when a failed result is closed.
   */
  onCancel: () => void
}

export function LinkAccountForm({
  placeholderAccount,
  onComplete,
  onCancel,
}: LinkAccountFormProps) {
  // The hook copies the placeholder into its state on the first render, so a later change of this
  // prop has no effect on a mounted form.
  const link = useAccountLink(placeholderAccount)
  // Needed for `start` alone. Once the page is known, the finish button takes the place of the
  // start button, and the address isn't read again for the link.
  const [address, setAddress] = useState<PlayerAddress>()
  // Comes after both hooks, because React needs them to run on each render.
  if (link.step === 'result') {
    return <Result account={link.account} onComplete={onComplete} onCancel={onCancel} />
  }

  return (
    <View gap="md">
      <View gap="xs">
        <Text variant="h3" role="heading" aria-level={2}>
          Link New Account
        </Text>
        <Text color="secondary">
          Link an account via instant bank transfer and get access to instant deposits and
          withdrawals.
        </Text>
      </View>
      <View variant="card" padding="md" bordered shadow="sm">
        <Text>
          {'Using '}
          <OutsideLink href={BANK_LINK_SAFETY_URL} text="Plaid" />, you will be asked to securely
          log in to your bank and select the account you wish to link.
        </Text>
      </View>
      <AddressSelector selectedAddressId={address?.player_address_id} onSelect={setAddress} />
      {!address && !link.error && (
        <Text variant="caption" color="tertiary">
          Select a billing address above or create a new one to continue
        </Text>
      )}
      {link.error && (
        <Announced urgent>
          <Text color="error">{link.error}</Text>
        </Announced>
      )}
      <View gap="sm" style={{ flexDirection: 'row' }}>
        <Button variant="outline" onPress={onCancel}>
          Cancel
        </Button>
        {link.page ? (
          <Button onPress={() => void link.finish()} style={{ flex: 1 }}>
            Finish with Plaid
          </Button>
        ) : (
          <Button
            disabled={link.starting || !address}
            onPress={() => address && void link.start(address.player_address_id)}
            style={{ flex: 1 }}
          >
            {link.starting ? 'Starting...' : 'Start Account Link'}
          </Button>
        )}
      </View>
      {link.step === 'linking' && link.page && (
        <RedirectWebView
          visible
          url={link.page}
          title="Link with Plaid"
          subtitle="Checking account status..."
          onCancel={link.cancel}
        />
      )}
    </View>
  )
}

type ResultProps = {
  /**
   * The account as the last poll returned it, not the placeholder.
   */
  account: PaymentAccount
  onComplete: (account: PaymentAccount) => void
  onCancel: () => void
}

/**
 * `active` alone counts as linked. Polling stops at the first status other than `redirect`, so
 * others can arrive here too: `pending`, for example, takes the failure branch, and its button
 * calls `onCancel`.
 */
function Result({ account, onComplete, onCancel }: ResultProps) {
  const { status } = useTheme().theme.colors
  const isLinked = account.status === 'active'
  return (
    <View gap="md" paddingVertical="xl" style={{ alignItems: 'center' }}>
      {isLinked ? (
        <CheckCircleIcon size={64} color={status.success} />
      ) : (
        <XCircleIcon size={64} color={status.error} />
      )}
      <Text variant="h3" center role="heading" aria-level={2}>
        {isLinked ? 'Account Linked' : 'Linking Failed'}
      </Text>
      <Text color="secondary" center>
        {isLinked
          ? 'Your account has been linked. You can now use it for instant deposits and withdrawals.'
          : 'We were unable to link your account at this time. Please try again or contact support.'}
      </Text>
      <Button
        fullWidth
        variant={isLinked ? 'primary' : 'outline'}
        onPress={() => (isLinked ? onComplete(account) : onCancel())}
      >
        Close
      </Button>
    </View>
  )
}
