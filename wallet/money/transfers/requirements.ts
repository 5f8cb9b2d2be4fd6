import type { CatalogItem, DevicePosition, PaymentAccount } from '@quorvex/api'
import { methodOf } from '@quorvex/wallet/core'

/** The device's location, as far as it is known. */
export type CheckoutLocation = {
  coordinates?: DevicePosition
  region?: string
  /** False in places where some purchases aren't allowed. */
  legal_ind?: boolean
}

export function orderRequires(item?: CatalogItem, account?: PaymentAccount) {
  const { needsAddress = true, needsCvv = false } = methodOf(account) ?? {}
  return {
    billingAddress: Boolean(item?.billing_address_required) && needsAddress,
    location: Boolean(item?.location_required),
    /** The card's security code. */
    cvv: needsCvv,
  }
}
