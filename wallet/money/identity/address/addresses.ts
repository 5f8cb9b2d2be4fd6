import {
  getAddressById,
  type PlayerAddress,
  saveVerificationAddress,
  type VerificationAddress,
} from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import { addressKeys, useMyAddresses } from '@quorvex/wallet/core'
import { useQueryClient } from '@tanstack/react-query'

export function useAddress(addressId = '') {
  return useAccountQuery({
    queryKey: [...addressKeys.all, addressId],
    queryFn: () => getAddressById(addressId),
    select: answer => answer.player_address,
    enabled: addressId !== '',
  })
}

export function useBillingAddress() {
  const addresses = useMyAddresses()
  return { ...addresses, address: billingAddressOf(addresses.data) }
}

export function billingAddressOf(addresses: PlayerAddress[] = []): PlayerAddress | undefined {
  const billing = addresses.find(
    ({ type, status = 'active' }) => type === 'billing' && status === 'active',
  )
  return billing ?? addresses[0]
}

export function useSaveAddress() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (address: VerificationAddress) => saveVerificationAddress(address),
    onSuccess: () => void queryClient.invalidateQueries({ queryKey: addressKeys.all }),
    meta: { errorTitle: 'Could not save your address' },
  })
}
