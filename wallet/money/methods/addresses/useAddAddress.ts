import type { PlayerAddress } from '@quorvex/api'
import { useAddresses } from '@quorvex/wallet/core'
import { useSubmit } from '../useSubmit'

export function useAddAddress(onAdded: (address: PlayerAddress) => void, fallback: string) {
  const { createAddress } = useAddresses()
  const { loading, error, submit } = useSubmit({
    write: createAddress,
    changes: 'address',
    success: 'Address saved',
    fallback,
  })
  const add = (address: PlayerAddress) =>
    submit(address, { onSuccess: ({ player_address = address }) => onAdded(player_address) })
  return { add, loading, error }
}
