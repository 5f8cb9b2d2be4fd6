/** The wallet that the app uses: the rules for deposits and withdrawals, and the wallet's pages. */

export { CheckRow } from './CheckRow'
export { AccountTile, AccountTiles } from './checkout/AccountTile'
export { Checkout } from './checkout/Checkout'
export { CheckoutPayCard } from './checkout/CheckoutPayCard'
export { useWalletOnboarding } from './entry/useWalletOnboarding'
export { placeholderOf } from './identity/bankLink/linkedBank'
export { AccountDetail } from './methods/account/AccountDetail'
export { AddACHForm } from './methods/adding/AddACHForm'
export { AddAccountSelector } from './methods/adding/AddAccount'
export { AddCryptoAccount } from './methods/adding/AddCrypto'
export { VerifyACHForm } from './methods/adding/VerifyACHForm'
export { AddressForm } from './methods/addresses/AddressForm'
export { AddressSelector } from './methods/addresses/AddressSelector'
export {
  brandOf,
  cardProblems,
  cleanCodeInput,
  createCardRecords,
  groupCardNumber,
} from './methods/cards/cardEntry'
export { useAddCard } from './methods/cards/useAddCard'
export { RedirectWebView } from './methods/provider/RedirectWebView'
export { AccountLimitForm } from './methods/restraints/AccountLimit'
export { AccountSnoozeForm } from './methods/restraints/AccountSnooze'
export { useRestraints } from './methods/restraints/queries'
export { useSubmit } from './methods/useSubmit'
export { MIN_DEPOSIT, MIN_WITHDRAWAL } from './rules/amounts'
export { calculateFee, calculateTotal, getEffectiveFeeRate } from './rules/orderFees'
export { depositProblem, isPaused, ownLimitProblem, type Restraints } from './rules/restraints'
export {
  depositSplit,
  railCap,
  railFeeRate,
  railOf,
  railRemaining,
  railUsed,
  walletMoney,
  withdrawAllowance,
} from './rules/walletMoney'
export { resolveCheckoutLocation } from './transfers/resolveCheckoutLocation'
export { runOrder } from './transfers/runOrder'
export { buildTransaction, generateClientId } from './transfers/transactions'
export {
  buildDepositOrder,
  buildWithdrawOrder,
  makeDepositOrder,
  makeWithdrawOrder,
} from './transfers/transferOrders'
export { VIEWS } from './views/views'
