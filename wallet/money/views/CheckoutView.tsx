import { Checkout } from '../checkout/Checkout'
import { resolveCheckoutLocation } from '../transfers/resolveCheckoutLocation'
import type { ViewProps } from './viewProps'

/** Pays for an order that another screen has passed to the wallet. */
export function CheckoutView({ order, accountId, open, onDone }: ViewProps<'checkout'>) {
  return (
    <Checkout
      itemOrder={order}
      accountId={accountId}
      resolveLocation={resolveCheckoutLocation}
      onComplete={onDone}
      onCancel={onDone}
      onAddAccount={() => open({ kind: 'add-account' })}
    />
  )
}
