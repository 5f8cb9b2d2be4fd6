import type { HoldingTotals } from '@quorvex/exchange/holdings'

/** What the player has, for screen readers: "you hold 5 contracts, 1 working order". */
export function holdingLabel({ positions, position, openOrders }: HoldingTotals): string {
  const contracts = Math.round(position)
  return [
    positions > 0 && `you hold ${contracts} ${contracts === 1 ? 'contract' : 'contracts'}`,
    openOrders > 0 && `${openOrders} working ${openOrders === 1 ? 'order' : 'orders'}`,
  ]
    .filter(Boolean)
    .join(', ')
}
