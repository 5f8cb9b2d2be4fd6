import { formatMoney } from '@quorvex/ui'

/** Rounds to whole dollars, for amounts on offer: "$1,250". */
export function wholeDollars(amount: number): string {
  return formatMoney(Math.round(amount), { hideZeroCents: true })
}
