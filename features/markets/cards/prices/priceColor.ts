import type { ColorRole } from '@quorvex/ui'

/** Prices that can be taken are green. This role's shade of green has enough contrast on a filled cell. */
export function priceColor(hasOffer: boolean): ColorRole {
  return hasOffer ? 'link' : 'textSecondary'
}
