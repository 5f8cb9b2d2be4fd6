/*
 * Switches between a card with the current billing address and the selector for choosing another.
 * The parent owns the address and receives the new one through a callback, while only the open
 * state is kept here.
 */
import type { PlayerAddress } from '@quorvex/api'
import { Text, View } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { Pressable } from 'react-native'
import { AddressSelector } from '../methods/addresses/AddressSelector'

type AddressSectionProps = {
  address?: PlayerAddress
  onChoose: (address: PlayerAddress) => void
}

/** Shows the billing address. A press opens the list of the player's addresses. */
export function AddressSection({ address, onChoose }: AddressSectionProps) {
  const [isOpen, setIsOpen] = useState(false)
  if (isOpen) {
    // Choosing reports the address and closes the list in one step. Done below closes it without
    // reporting anything, so the current address stays.
    const choose = (chosen: PlayerAddress) => {
      onChoose(chosen)
      setIsOpen(false)
    }
    return (
      <View gap="sm">
        <AddressSelector selectedAddressId={address?.player_address_id} onSelect={choose} />
        <Pressable role="button" hitSlop={12} onPress={() => setIsOpen(false)}>
          <Text color="link">Done</Text>
        </Pressable>
      </View>
    )
  }
  // An address without a name is shown as its street and city. With no address at all, the card
  // asks the player to select one.
  return (
    <Pressable role="button" onPress={() => setIsOpen(true)}>
      <View
        variant="card"
        padding="md"
        bordered
        shadow="sm"
        style={{ flexDirection: 'row', alignItems: 'center' }}
      >
        <View style={{ flex: 1 }}>
          <Text variant="caption" color="tertiary">
            Billing Address
          </Text>
          {address ? (
            <Text numberOfLines={1}>{address.name || `${address.street}, ${address.city}`}</Text>
          ) : (
            <Text color="warning">Tap to select</Text>
          )}
        </View>
        <Text color="link">{address ? 'Change' : 'Add'}</Text>
      </View>
    </Pressable>
  )
}
