import type { PlayerAddress } from '@quorvex/api'
import { useAddresses } from '@quorvex/wallet/core'
import { useSubmit } from '../useSubmit'

export function useAddAddress(onAdded: (address: PlayerAddress) => void, fallback: string) {
  const { createAddress, findAddress } = useAddresses()
  const { loading, error, submit } = useSubmit()
  const add = (address: PlayerAddress) => {
    const findAdded = () =>
      findAddress(({ street, zip }) => street === address.street && zip === address.zip)
    return submit({
      write: async () => (await createAddress(address)).player_address ?? findAdded(),
      lookUp: findAdded,
      success: 'Address saved',
      fallback,
      onDone: added => added && onAdded(added),
    })
  }
  return { add, loading, error }
}
