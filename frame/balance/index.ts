/** The balance that funds orders, and the sheet in which players choose it. */

export { BalancePill } from './BalancePill'
export { BalanceSheet } from './BalanceSheet'
export { BALANCE_LABELS, formatMoneyWithMark } from './balanceKinds'
