import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { withTimeout } from '@quorvex/exchange/location'
import { type TransferItem, useMyAddresses, useTransferItem } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { type CheckoutLocation, orderRequires } from './requirements'
import { resolveCheckoutLocation } from './resolveCheckoutLocation'

const LOCATION_TIMEOUT_MS = 20_000

export type Preflight = ReturnType<typeof useCheckoutPreflight>

/**
 * Collects what a transfer needs besides its amount: the catalogue item, a billing address and the location.
 * `active` tells whether the transfer's sheet is open.
 */
export function useCheckoutPreflight(
  active: boolean,
  identifier: TransferItem,
  account?: PaymentAccount,
) {
  const { data: item, refetch } = useTransferItem(identifier, { enabled: active })
  const addressesQuery = useMyAddresses()
  const addresses =
    addressesQuery.data?.filter(({ status = 'active' }) => status === 'active') ?? []
  const [pickedId, setPickedId] = useState<string>()
  const [location, setLocation] = useState<CheckoutLocation>()
  const [locating, setLocating] = useState(false)
  const latestRequest = useRef(0)

  const askLocation = async () => {
    const requestNumber = ++latestRequest.current
    setLocating(true)
    const found = await withTimeout(resolveCheckoutLocation(), LOCATION_TIMEOUT_MS, '').catch(
      (): CheckoutLocation => ({}),
    )
    if (requestNumber !== latestRequest.current) return
    setLocation(found)
    setLocating(false)
    return found
  }
  const locateOnOpen = useEffectEvent(askLocation)

  useEffect(() => {
    if (!active) return
    void locateOnOpen()
    return () => {
      latestRequest.current++
      setLocation(undefined)
      setLocating(false)
    }
  }, [active])

  const billingAddress = pickAddress(addresses, pickedId, account)
  const requires = orderRequires(item, account)
  const missing = {
    address: requires.billingAddress && !billingAddress,
    location: requires.location && location?.coordinates?.latitude === undefined,
  }
  return {
    item,
    /** Refetches the catalogue item if it failed to load, so that the form knows the fee before sending. */
    refetchMissingItem: async () => {
      if (!item) await refetch()
    },
    requires,
    addresses,
    /** Set while the addresses aren't loaded. An empty list doesn't mean then that the player has none. */
    pendingAddresses: addressesQuery.data ? undefined : addressesQuery,
    billingAddress,
    pickAddress: setPickedId,
    location,
    locating,
    askLocation,
    missing: missing.address ? 'address' : missing.location ? 'location' : undefined,
  }
}

function pickAddress(
  addresses: PlayerAddress[],
  pickedId: string | undefined,
  account: PaymentAccount | undefined,
): PlayerAddress | undefined {
  const withId = (id: string | undefined) =>
    addresses.find(address => id && String(address.player_address_id) === String(id))
  return (
    withId(pickedId) ??
    withId(account?.default_billing_address_id) ??
    addresses.find(address => address.default_address) ??
    (addresses.length === 1 ? addresses[0] : undefined)
  )
}
