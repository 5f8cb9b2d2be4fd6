/** How money moves: the rules, the orders that carry it, and the screens of the live wallet. */

export { CheckRow } from './CheckRow'
export { useWalletOnboarding } from './entry/useWalletOnboarding'
export { readNumber } from './rules/amounts'
export { calculateFee, calculateTotal, getEffectiveFeeRate } from './rules/orderFees'
export {
  clearsOn,
  depositSplit,
  railFeeRate,
  railOf,
  railRemaining,
  walletMoney,
  withdrawAllowance,
} from './rules/walletMoney'
export { buildTransaction, generateClientId } from './transfers/transactions'
export {
  buildDepositOrder,
  buildWithdrawOrder,
  makeDepositOrder,
  makeWithdrawOrder,
  peekItem,
} from './transfers/transferOrders'
