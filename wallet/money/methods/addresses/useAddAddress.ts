import type { PlayerAddress } from '@quorvex/api'
import { useAddresses } from '@quorvex/wallet/core'
import { useSubmit } from '../useSubmit'

export function useAddAddress(onAdded: (address: PlayerAddress) => void, fallback: string) {
  const { createAddress, findAddress } = useAddresses()
  const { loading, error, submit } = useSubmit()
  const add = (address: PlayerAddress) =>
    submit({
      write: async () => (await createAddress(address)).player_address,
      lookUp: () =>
        findAddress(({ street, zip }) => street === address.street && zip === address.zip),
      success: 'Address saved',
      fallback,
      onDone: onAdded,
    })
  return { add, loading, error }
}
