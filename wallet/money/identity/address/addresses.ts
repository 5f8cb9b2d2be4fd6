import { type PlayerAddress, saveVerificationAddress, type VerificationAddress } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { useMyAddresses } from '@quorvex/wallet/core'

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
  return useWrite({
    mutationFn: (address: VerificationAddress) => saveVerificationAddress(address),
    meta: { changes: 'address', errorTitle: 'Could not save your address' },
  })
}
