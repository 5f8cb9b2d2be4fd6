import type { ColorRole } from '@quorvex/ui'

/** Prices that can be taken are green. This role's shade of green has enough contrast on a filled cell. */
export function priceColor(isTakeable: boolean): ColorRole {
  return isTakeable ? 'link' : 'textSecondary'
}
