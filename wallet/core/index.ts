/** The wallet's data, validation and formatting, without any screens. */

export { formatMaskedNumber, getAccountDisplayLabel, sortByDefault } from './accountLabels'
export { validateACH, validateAccountNumber, validateRoutingNumber } from './banks'
export {
  type CardBrand,
  cardLength,
  codeLength,
  getCardBrand,
  validateCardNumber,
  validateCVV,
  validateExpiry,
} from './cards'
export { peekItem, type TransferItem, useTransferItem } from './catalogue'
export {
  formatCurrency,
  formatFeePercentage,
  formatTransactionStatus,
  validateAmount,
} from './formats'
export {
  ADDABLE_METHODS,
  getMethodLabel,
  isBank,
  isLinkedBank,
  methodOf,
  type NewMethodType,
  type PaymentRail,
  permissionFor,
} from './methods'
export { useAccounts, useAddresses, useWalletSettings } from './operations'
export {
  useDepositLimit,
  useMyAddresses,
  useWalletActivity,
  useWalletSettingsQuery,
  useWithdrawLimit,
} from './queries'
export {
  getEmptyACHAccount,
  getEmptyACHDetail,
  getEmptyAddress,
  getEmptyCardAccount,
  getEmptyCardDetail,
  getEmptyCryptoAccount,
  getEmptyCryptoDetail,
} from './records'
export { cleanStateInput, normalizeState } from './states'
export { useTransactions } from './useTransactions'
export { addressProblems, validateAddress } from './validateAddress'
export { useWallet, WalletContext, type WalletContextValue, WalletProvider } from './WalletProvider'
