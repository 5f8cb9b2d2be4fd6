import type { CatalogItem, DevicePosition, PaymentAccount } from '@quorvex/api'

/** Where the device is, as far as it could be told. */
export type CheckoutLocation = {
  coordinates?: DevicePosition
  region?: string
  legal_ind?: boolean
}

type OrderRequirements = { billingAddress: boolean; location: boolean; cvv: boolean }

export function orderRequires(item?: CatalogItem, account?: PaymentAccount): OrderRequirements {
  return {
    billingAddress: Boolean(item?.billing_address_required) && account?.account_type !== 'paypal',
    location: Boolean(item?.location_required),
    cvv: account?.account_type === 'card',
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
