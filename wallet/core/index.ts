/** The wallet's records, its shared state, and the player's payment methods. */

export { formatCurrency } from './formatCurrency'
export { addressKeys, useAccounts, useAddresses, useWalletSettings } from './operations'
export {
  getEmptyACHAccount,
  getEmptyACHDetail,
  getEmptyAddress,
  getEmptyCardAccount,
  getEmptyCardDetail,
  getEmptyCryptoAccount,
  getEmptyCryptoDetail,
} from './records'
export { normalizeState, stateText } from './states'
export { useTransactions } from './useTransactions'
export { useWallet, WalletContext, type WalletContextValue, WalletProvider } from './WalletProvider'
