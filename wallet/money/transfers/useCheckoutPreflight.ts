import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { inTime } from '@quorvex/exchange/location'
import { type TransferItem, useMyAddresses, useTransferItem } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { type CheckoutLocation, missingFrom, orderRequires } from './requirements'
import { resolveCheckoutLocation } from './resolveCheckoutLocation'
import { useChoiceFor } from './useChoiceFor'
import { useNewcomer } from './useNewcomer'

const LONGEST_LOOK_MS = 20_000
const TOO_SLOW: CheckoutLocation = { problem: 'timeout' }

export type Preflight = ReturnType<typeof useCheckoutPreflight>

/** Gathers what a transfer needs besides its amount, for as long as its sheet is open. */
export function useCheckoutPreflight(
  active: boolean,
  identifier: TransferItem,
  account?: PaymentAccount,
) {
  // Unknown, it is asked for once more when the order is made.
  const { data: item, isFetched: hasAskedForItem } = useTransferItem(identifier, {
    enabled: active,
  })
  const known = useMyAddresses()
  const addresses = known.data?.filter(({ status }) => !status || status === 'active') ?? []
  const [pickedId, setPickedId] = useChoiceFor<string>(account?.account_id)
  const newAddress = useNewcomer(
    addresses.map(({ player_address_id }) => player_address_id),
    account?.account_id,
  )
  const [location, setLocation] = useState<CheckoutLocation>()
  const [locating, setLocating] = useState(false)
  const latestLook = useRef(0)

  const askLocation = async () => {
    const look = ++latestLook.current
    setLocating(true)
    const keep = (found: CheckoutLocation) => {
      if (look !== latestLook.current) return
      setLocation(found)
      setLocating(false)
    }
    const answer = resolveCheckoutLocation()
    keep(await inTime(answer, LONGEST_LOOK_MS, '').catch(() => TOO_SLOW))
    // The player may take longer over the system's question.
    keep(await answer)
  }
  const locate = useEffectEvent(askLocation)

  useEffect(() => {
    if (!active) return
    void locate()
    return () => {
      latestLook.current++
      setLocation(undefined)
      setLocating(false)
    }
  }, [active])

  const billingAddress = pickAddress(addresses, newAddress.id ?? pickedId, account)
  const requires = orderRequires(item, account)
  return {
    item,
    /** What is required isn't known yet. */
    isPending: !hasAskedForItem || (requires.billingAddress && !known.isFetched),
    requires,
    addresses,
    /** None may be there because they couldn't be read. */
    unreadAddresses: known.data ? undefined : known,
    billingAddress,
    pickAddress: (addressId: string) => {
      setPickedId(addressId)
      newAddress.forget()
    },
    awaitNewAddress: newAddress.await,
    location,
    locating,
    askLocation,
    missing: missingFrom(requires, billingAddress?.player_address_id, location),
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
