import { formatMoney } from '@quorvex/ui'

/** "$1,250": what is offered is told without cents. */
export function wholeDollars(amount: number): string {
  return formatMoney(Math.round(amount), { hideZeroCents: true })
}
