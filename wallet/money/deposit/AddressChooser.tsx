/*
 * Lets the player pick a saved billing address or start adding one. The choice goes to the
 * checkout preflight, not to the deposit itself, and clearing `chooser` then returns to the form.
 */
import type { PlayerAddress } from '@quorvex/api'
import { Button, Card, Text, VStack } from '@quorvex/ui'
import { formatAddress } from '../methods/addresses/formatAddress'
import type { ChooserProps } from './AccountChooser'

export function AddressChooser({ deposit, onAdd }: ChooserProps) {
  const { preflight, setChooser } = deposit
  // Both steps are needed: the first stores the address, but only the second leaves the chooser.
  const pick = (address: PlayerAddress) => {
    preflight.pickAddress(address.player_address_id)
    setChooser(undefined)
  }
  return (
    <VStack>
      {preflight.addresses.map(address => (
        <Card key={address.player_address_id} gap="xs" onPress={() => pick(address)}>
          <Text variant="bodyMedium">{address.street}</Text>
          <Text variant="caption" color="textSecondary">
            {formatAddress(address.city, address.state, address.zip)}
          </Text>
        </Card>
      ))}
      <Button title="Add an address" variant="secondary" fullWidth onPress={onAdd} />
    </VStack>
  )
}
