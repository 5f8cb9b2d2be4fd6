/** The active balance, and the sheet that switches it. */

export { BalancePill } from './BalancePill'
export { BalanceSheet } from './BalanceSheet'
export { BALANCE_KINDS, markedMoney } from './balanceKinds'
