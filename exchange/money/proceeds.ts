import { formatMoney } from '@quorvex/ui'

/** Half a cent is no gain. */
const LEAST_GAIN = 0.005

/**
 * What a sale brings, and when: whatever the contracts have cost comes back at once, but a gain only when
 * the game settles. Where nobody knows the cost, there is no gain to tell of.
 */
export function splitProceeds(proceeds: number, cost: number) {
  const gain = cost > 0 ? proceeds - cost : 0
  return gain > LEAST_GAIN
    ? { backNow: cost, atSettlement: gain }
    : { backNow: proceeds, atSettlement: 0 }
}

/** When a gain is not paid at all: everybody then gets back what they have paid, and no more. */
export const UNLESS_VOID = 'unless it’s drawn or called off'

/** "$11.00 if it fills, $2.00 of it when the game settles" */
export function proceedsText(proceeds: number, cost: number, more = ''): string {
  const { atSettlement } = splitProceeds(proceeds, cost)
  const later = atSettlement > 0 ? `, ${formatMoney(atSettlement)} of it when the game settles` : ''
  return formatMoney(proceeds) + more + later
}
