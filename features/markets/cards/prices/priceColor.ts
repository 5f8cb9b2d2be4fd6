import type { ColorRole } from '@quorvex/ui'

/** What can be taken stands out, in the green that is dark enough for a filled cell. */
export function priceColor(isTakeable: boolean): ColorRole {
  return isTakeable ? 'link' : 'textSecondary'
}
