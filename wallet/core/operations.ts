import {
  type AccountLimit,
  type AccountSnooze,
  type AchDetail,
  type CardDetail,
  type CryptoDetail,
  createAddress,
  deleteAddress,
  type PaymentAccount,
  type PlayerAddress,
  WalletApi,
} from '@quorvex/api'
import { type Change, thenMark } from '@quorvex/frame/freshness'
import { useQueryClient } from '@tanstack/react-query'
import { useWallet } from './WalletProvider'

/** The terms and the PIN. Each write answers the settings as they are then. */
export function useWalletSettings() {
  const { settings, isPinAuthenticated, refreshSettings, updateSettings } = useWallet()

  const taking =
    <Args extends unknown[]>(write: (...args: Args) => ReturnType<typeof WalletApi.agreeToTerms>) =>
    async (...args: Args) => {
      const answer = await write(...args)
      const { wallet_settings } = answer
      await (wallet_settings ? updateSettings(wallet_settings) : refreshSettings())
      return answer
    }
  return {
    settings,
    isPinAuthenticated,
    hasPin: Boolean(settings?.pin),
    refreshSettings,
    agreeToTerms: taking(WalletApi.agreeToTerms),
    setPin: taking(WalletApi.setWalletPin),
    changePin: taking(WalletApi.changeWalletPin),
    authenticatePin: taking(WalletApi.authenticateWalletPin),
  }
}

/** The payment methods, and what the player forbids them. */
export function useAccounts() {
  const { accounts, refreshAccounts } = useWallet()
  const then = useThenMark('paymentMethod')
  const thenRestrain = useThenMark('paymentLimit')
  return {
    accounts,
    refreshAccounts,
    addCard: (account: PaymentAccount, detail: CardDetail) =>
      then(WalletApi.addCardAccount(account, detail)),
    addACH: (account: PaymentAccount, detail: AchDetail) =>
      then(WalletApi.addACHAccount(account, detail)),
    addCrypto: (account: PaymentAccount, detail: CryptoDetail) =>
      then(WalletApi.addCryptoAccount(account, detail)),
    verifyACH: (accountId: string, amount1: number, amount2: number) =>
      then(WalletApi.verifyACHAccount(accountId, amount1, amount2)),
    linkACH: (accountId: string, addressId: string) =>
      then(WalletApi.linkACHAccount(accountId, addressId)),
    removeAccount: (accountId: string) => then(WalletApi.removeAccount(accountId)),
    setDefault: (accountId: string) => then(WalletApi.updateDefaultAccount(accountId)),
    billTo: (accountId: string, addressId: string) =>
      then(WalletApi.updateAccountDefaultAddress(accountId, addressId)),
    getAccountLimit: WalletApi.getAccountLimit,
    createAccountLimit: (limit: AccountLimit) => thenRestrain(WalletApi.createAccountLimit(limit)),
    removeAccountLimit: WalletApi.removeAccountLimit,
    getAccountSnooze: WalletApi.getAccountSnooze,
    createAccountSnooze: (snooze: AccountSnooze) =>
      thenRestrain(WalletApi.createAccountSnooze(snooze)),
  }
}

export function useAddresses() {
  const { addresses } = useWallet()
  const then = useThenMark('address')
  return {
    addresses,
    createAddress: (address: PlayerAddress) => then(createAddress(address)),
    deleteAddress: (addressId: string) => then(deleteAddress(addressId)),
  }
}

function useThenMark(change: Change) {
  const queryClient = useQueryClient()
  return <Answer>(write: Promise<Answer>) => thenMark(queryClient, change, write)
}
