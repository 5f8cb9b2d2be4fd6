import type { CatalogItem, DevicePosition, PaymentAccount } from '@quorvex/api'
import type { LocationProblem } from '@quorvex/exchange/location'
import { methodOf } from '@quorvex/wallet/core'

/** Where the device is, as far as it could be told. */
export type CheckoutLocation = {
  coordinates?: DevicePosition
  region?: string
  /** Why no real money may come in there. */
  unlawful?: string
  /** Why there are no coordinates. */
  problem?: LocationProblem
}

type OrderRequirements = { billingAddress: boolean; location: boolean; cvv: boolean }

export function orderRequires(item?: CatalogItem, account?: PaymentAccount): OrderRequirements {
  const { needsAddress = true, needsCode = false } = methodOf(account) ?? {}
  return {
    billingAddress: Boolean(item?.billing_address_required) && needsAddress,
    location: Boolean(item?.location_required),
    cvv: needsCode,
  }
}

/** What an order still lacks before it can go out. */
export function missingFrom(
  requires: OrderRequirements,
  billingAddressId: string | undefined,
  location: CheckoutLocation | undefined,
): 'address' | 'location' | undefined {
  if (requires.billingAddress && !billingAddressId) return 'address'
  if (requires.location && location?.coordinates?.latitude === undefined) return 'location'
}
