/*
 * Lists the player's active addresses of one type as cards and reports the pressed one through
 * `onSelect`. The selection itself belongs to the parent, which passes it back as
 * `selectedAddressId`. "New Address" replaces the whole list with a form: a saved address closes
 * the form and is selected at once, while cancelling only returns to the list. Each card runs its
 * own removal, and the cards shown follow whatever `useMyAddresses` returns.
 */
import { deleteAddress, type PlayerAddress } from '@quorvex/api'
import { useInnerPage } from '@quorvex/frame'
import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import {
  Badge,
  Button,
  Card,
  EmptyState,
  HStack,
  Skeleton,
  Text,
  usePressCover,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { useMyAddresses } from '@quorvex/wallet/core'
import { toast } from '@quorvex/wallet/kit'
import { useState } from 'react'
import { AddressForm } from './AddressForm'
import { useAddAddress } from './useAddAddress'

type AddressSelectorProps = {
  type?: string
  /**
   * Compared as a string, so an id of 7 matches '7'. Without it, no card is marked as selected.
   */
  selectedAddressId?: string
  onSelect: (address: PlayerAddress) => void
  /** Called when the player closes the list without a change. */
  onClose?: () => void
}

/** Lets the player select, add and remove addresses. */
export function AddressSelector({
  type = 'billing',
  selectedAddressId,
  onSelect,
  onClose,
}: AddressSelectorProps) {
  const addresses = useMyAddresses()
  const [isAdding, setIsAdding] = useState(false)
  // An address without a status counts as active. With type 'billing', a billing address with no
  // status is offered, but one with any status other than 'active' is not. The result stays
  // undefined until there is data, so "No billing addresses saved." can't appear while the list is
  // still loading.
  const offered = addresses.data?.filter(
    address => address.type === type && (address.status ?? 'active') === 'active',
  )
  // When an address is removed, the next one takes its place.
  const { pressCover } = usePressCover(
    offered?.map(({ player_address_id }) => player_address_id).join(),
  )

  // Every hook of this component has to stay above this return, because React needs the same hooks
  // in the same order on each render.
  if (isAdding) {
    const close = () => setIsAdding(false)
    // Closes the form itself, because the parent may keep the selector on screen after `onSelect`,
    // and the form would then still cover the list.
    const finish = (address: PlayerAddress) => {
      close()
      onSelect(address)
    }
    return <NewAddress type={type} onCancel={close} onAdded={finish} />
  }

  return (
    <VStack gap="sm">
      <HStack justify="space-between">
        <Text variant="bodyMedium">
          {type === 'billing' ? 'Billing Address' : 'Shipping Address'}
        </Text>
        <Button title="New Address" variant="outline" size="sm" onPress={() => setIsAdding(true)} />
      </HStack>
      {addresses.isPending && <Skeleton.Box height={88} />}
      {addresses.isLoadingError && (
        <EmptyState title="Couldn't load your addresses" onRetry={addresses.refetch} />
      )}
      {offered?.length === 0 && <Text color="textSecondary">{`No ${type} addresses saved.`}</Text>}
      {offered?.map(address => (
        <AddressCard
          key={address.player_address_id}
          address={address}
          isSelected={String(address.player_address_id) === String(selectedAddressId)}
          onSelect={() => onSelect(address)}
        />
      ))}
      {onClose && <Button title="Done" variant="secondary" fullWidth onPress={onClose} />}
      {pressCover}
    </VStack>
  )
}

type NewAddressProps = {
  type: string
  onCancel: () => void
  onAdded: (address: PlayerAddress) => void
}

/**
 * A component of its own, so that its inner page and submit state exist only while the form is
 * open. After a failed save the form stays open with `error` in it, since only `onAdded` and
 * `onCancel` close it.
 */
function NewAddress({ type, onCancel, onAdded }: NewAddressProps) {
  const { colors } = useTheme().theme
  const { add, loading, error } = useAddAddress(onAdded, 'Failed to save address')
  useInnerPage(true, onCancel)
  return (
    <Card style={{ borderWidth: 1, borderColor: colors.primary }}>
      <AddressForm type={type} onSubmit={add} onCancel={onCancel} loading={loading} error={error} />
    </Card>
  )
}

const FAILED = 'Failed to remove address'

type AddressCardProps = { address: PlayerAddress; isSelected: boolean; onSelect: () => void }

function AddressCard({ address, isSelected, onSelect }: AddressCardProps) {
  const { colors } = useTheme().theme
  const { player_address_id, name, street, city, state, zip } = address

  // Created per card, so the loading state appears only on the button of the address being
  // removed.
  const removal = useWrite({
    mutationFn: () => deleteAddress(player_address_id),
    itemOf: () => player_address_id,
    onSuccess: () => void toast.success('Address removed'),
    meta: { changes: 'address', silent: 'here', errorTitle: FAILED },
  })
  return (
    <Card
      padding="md"
      onPress={onSelect}
      style={isSelected && { borderColor: colors.primary, borderWidth: 2 }}
    >
      <HStack align="flex-start">
        <VStack gap="xs" flex={1}>
          {name && (
            <Text variant="bodyMedium" numberOfLines={1}>
              {name}
            </Text>
          )}
          <Text numberOfLines={2}>{street}</Text>
          <Text variant="caption" color="textSecondary">{`${city}, ${state} ${zip}`}</Text>
        </VStack>
        <VStack gap="xs" align="flex-end">
          {isSelected && <Badge label="Selected" />}
          <Button
            title="Remove"
            aria-label={`Remove ${street}`}
            variant="ghost"
            size="sm"
            loading={removal.isPending}
            onPress={() =>
              removal.mutate(undefined, {
                onError: failure => toast.error(errorMessage(failure, FAILED)),
              })
            }
          />
        </VStack>
      </HStack>
    </Card>
  )
}
