import type { HoldingTotals } from '@quorvex/exchange/holdings'
import { formatContracts } from '@quorvex/exchange/money'

/** Describes the player's position to screen readers: "you hold 5 contracts, 1 working order". */
export function holdingLabel({ positions, position, openOrders }: HoldingTotals): string {
  return [
    positions > 0 && `you hold ${formatContracts(position)}`,
    openOrders > 0 && `${openOrders} working ${openOrders === 1 ? 'order' : 'orders'}`,
  ]
    .filter(Boolean)
    .join(', ')
}
