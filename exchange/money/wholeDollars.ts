import { formatMoney } from '@quorvex/ui'

/** Rounds to whole dollars, for amounts on offer: "$1,250". */
export function formatWholeDollars(amount: number): string {
  return formatMoney(Math.round(amount), { hideZeroCents: true })
}
