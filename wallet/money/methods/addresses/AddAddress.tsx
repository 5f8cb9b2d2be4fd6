/*
 * Adds a new address, typed in by hand or filled in from the player's location. A found address is
 * kept in state and given to the form as its initial values. Once the address is saved, the caller
 * receives it and the view is finished.
 */
import type { PlayerAddress } from '@quorvex/api'
import { Fieldset, VStack } from '@quorvex/ui'
import { Stack } from 'expo-router'
import { useState } from 'react'
import { LocationFillFailure, UseMyLocation } from '../../identity/address/UseMyLocation'
import {
  type FoundAddress,
  useAddressFromLocation,
} from '../../identity/address/useAddressFromLocation'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { AddressForm } from './AddressForm'
import { useAddAddress } from './useAddAddress'

export function AddAddress({ onAdded, onDone }: ViewProps<'add-address'>) {
  const location = useAddressFromLocation()
  const [found, setFound] = useState<FoundAddress>()
  const finish = (added: PlayerAddress) => {
    // The caller gets the address first, while this view is still open.
    onAdded(added)
    onDone()
  }
  const { add, loading, error } = useAddAddress(finish, 'Could not save that address')
  const [fillCount, setFillCount] = useState(0)
  const fill = async () => {
    const address = await location.fetchAddress()
    // Without an address the form is left alone, so a failed lookup doesn't cost the player what
    // was typed.
    if (!address) return
    setFound(address)
    // Raising the count from 0 to 1 remounts the form, which replaces everything typed so far.
    setFillCount(fillCount + 1)
  }
  return (
    <ViewPage>
      <Stack.Screen options={{ title: 'New Address' }} />
      <VStack gap="sm" paddingY="lg">
        <Fieldset isSending={loading} gap="sm">
          <UseMyLocation status={location.status} onPress={() => void fill()} />
          <LocationFillFailure status={location.status} />
        </Fieldset>
        <AddressForm
          // The new key resets the form, so that it starts with the address that was found.
          key={fillCount}
          address={found}
          onSubmit={address => {
            // Clears the state of the lookup, so that its status doesn't linger beside the result
            // of saving.
            location.reset()
            add(address)
          }}
          onCancel={onDone}
          loading={loading}
          error={error}
        />
      </VStack>
    </ViewPage>
  )
}
