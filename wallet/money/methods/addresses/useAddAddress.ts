/*
 * Saves a new address and hands the result to `onAdded`, which isn't called by a failed save.
 */
import { createAddress, type PlayerAddress } from '@quorvex/api'
import { useSubmit } from '../useSubmit'

export function useAddAddress(onAdded: (address: PlayerAddress) => void, fallback: string) {
  const { loading, error, submit } = useSubmit({
    write: createAddress,
    changes: 'address',
    success: 'Address saved',
    fallback,
  })
  // Falls back to the submitted address if the response contains none.
  const add = (address: PlayerAddress) =>
    submit(address, { onSuccess: ({ player_address = address }) => onAdded(player_address) })
  return { add, loading, error }
}
