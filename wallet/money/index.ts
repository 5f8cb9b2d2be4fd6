/** How money moves: the rules, the orders that carry it, and the screens of the live wallet. */

export { CheckRow } from './CheckRow'
export { AccountTile, AccountTiles } from './checkout/AccountTile'
export { kindOf } from './checkout/accountKinds'
export { Checkout } from './checkout/Checkout'
export { CheckoutPayCard } from './checkout/CheckoutPayCard'
export { useWalletOnboarding } from './entry/useWalletOnboarding'
export { placeholderOf } from './identity/bankLink/linkedBank'
export { AddAccountSelector } from './methods/adding/AddAccount'
export { AddressSelector } from './methods/addresses/AddressSelector'
export {
  brandOf,
  cardProblems,
  cardRecords,
  codeDigits,
  groupCardNumber,
} from './methods/cards/cardEntry'
export { RedirectWebView } from './methods/provider/RedirectWebView'
export { useSubmit } from './methods/useSubmit'
export { readNumber } from './rules/amounts'
export { calculateFee, calculateTotal, getEffectiveFeeRate } from './rules/orderFees'
export {
  clearsOn,
  depositSplit,
  type PaymentRail,
  railCap,
  railFeeRate,
  railOf,
  railRemaining,
  railUsed,
  walletMoney,
  withdrawAllowance,
} from './rules/walletMoney'
export { resolveCheckoutLocation } from './transfers/resolveCheckoutLocation'
export { buildTransaction, generateClientId } from './transfers/transactions'
export {
  buildDepositOrder,
  buildWithdrawOrder,
  makeDepositOrder,
  makeWithdrawOrder,
  peekItem,
} from './transfers/transferOrders'
