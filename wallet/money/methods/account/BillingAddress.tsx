/*
 * Shows the billing address of a payment method on a card, which gives way to an address selector
 * when pressed. The account holds only an address id, so the text comes from looking that id up in
 * the player's own addresses. Picking an address closes the selector and submits the new id, and
 * the card then shows the result or the error.
 */
import { type PaymentAccount, WalletApi } from '@quorvex/api'
import { useInnerPage } from '@quorvex/frame'
import { Announced } from '@quorvex/platform/Announced'
import { Card, HStack, Skeleton, Text, VStack } from '@quorvex/ui'
import { useMyAddresses } from '@quorvex/wallet/core'
import { useState } from 'react'
import { AddressSelector } from '../addresses/AddressSelector'
import { useSubmit } from '../useSubmit'

/** Shows the payment method's billing address, and lets the player change it. */
export function BillingAddress({ account }: { account: PaymentAccount }) {
  const { account_id, default_billing_address_id } = account
  const addresses = useMyAddresses()
  const [isOpen, setIsOpen] = useState(false)
  const close = () => setIsOpen(false)
  // This hook and useSubmit must stay above the early return for the open selector, because React
  // needs the same hooks on every render.
  useInnerPage(isOpen, close)
  const { chosen, error, submit } = useSubmit({
    write: (addressId: string) => WalletApi.updateAccountDefaultAddress(account_id, addressId),
    changes: 'paymentMethod',
    // The written value is an address id, but the item being changed is the account.
    itemOf: () => account_id,
    fallback: 'Your billing address was not changed',
  })
  // An id chosen here wins over the one in the account record, which may still be the old one.
  const selectedId = chosen ?? default_billing_address_id
  const address = addresses.data?.find(({ player_address_id }) => player_address_id === selectedId)

  if (isOpen) {
    return (
      <Card>
        <AddressSelector
          selectedAddressId={address?.player_address_id}
          onSelect={({ player_address_id }) => {
            // Closing first brings the card back, and the card is where an error of the submission
            // appears.
            close()
            submit(player_address_id)
          }}
          onClose={close}
        />
      </Card>
    )
  }
  // After a failed load it is unknown whether an address exists, so the card offers "Change"
  // rather than "Add".
  const hasFailed = addresses.isLoadingError
  return (
    <Card padding="md" onPress={() => setIsOpen(true)}>
      <HStack>
        <VStack gap="xs" flex={1}>
          <Text variant="caption" color="textSecondary">
            Billing Address
          </Text>
          {address ? (
            <Text numberOfLines={1}>{address.name || `${address.street}, ${address.city}`}</Text>
          ) : addresses.isPending ? (
            <Skeleton.Box width={160} height={20} />
          ) : (
            <Text color="warning">
              {hasFailed ? "Couldn't load this address." : 'Tap to select'}
            </Text>
          )}
          {error && (
            <Announced urgent>
              <Text variant="caption" color="negative">
                {error}
              </Text>
            </Announced>
          )}
        </VStack>
        <Text variant="bodyMedium" color="link">
          {address || hasFailed ? 'Change' : 'Add'}
        </Text>
      </HStack>
    </Card>
  )
}
