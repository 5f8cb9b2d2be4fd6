import type { PlayerAddress } from '@quorvex/api'
import { useAddresses } from '@quorvex/wallet/core'
import { useSubmit } from '../useSubmit'

export function useAddAddress(onAdded: (address: PlayerAddress) => void, fallback: string) {
  const { createAddress } = useAddresses()
  const { loading, error, submit } = useSubmit('at your addresses')
  const add = (address: PlayerAddress) =>
    submit({
      write: () => createAddress(address),
      success: 'Address saved',
      fallback,
      onDone: ({ player_address = address }) => onAdded(player_address),
    })
  return { add, loading, error }
}
