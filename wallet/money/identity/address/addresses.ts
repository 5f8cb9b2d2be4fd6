import { type PlayerAddress, saveVerificationAddress, type VerificationAddress } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { useMyAddresses } from '@quorvex/wallet/core'

export function useBillingAddress() {
  const addresses = useMyAddresses()
  return { ...addresses, address: billingAddressOf(addresses.data) }
}

/**
 * Returns the latest billing address, because players correct an address by saving a new one. Falls back to
 * the first address of any type.
 */
export function billingAddressOf(addresses: PlayerAddress[] = []): PlayerAddress | undefined {
  const [latest = addresses[0]] = addresses
    .filter(({ type, status = 'active' }) => type === 'billing' && status === 'active')
    .sort((one, other) => Date.parse(other.create_datetime) - Date.parse(one.create_datetime))
  return latest
}

export function useSaveAddress() {
  return useWrite({
    mutationFn: (address: VerificationAddress) => saveVerificationAddress(address),
    meta: { changes: 'address', errorTitle: 'Could not save your address' },
  })
}
