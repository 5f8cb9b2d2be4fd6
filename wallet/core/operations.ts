import { createAddress, deleteAddress, WalletApi } from '@quorvex/api'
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

/** The payment methods, and what the player forbids them. Whoever writes says what that changes. */
export function useAccounts() {
  const { accounts, refreshAccounts } = useWallet()
  return {
    accounts,
    refreshAccounts,
    addCard: WalletApi.addCardAccount,
    addACH: WalletApi.addACHAccount,
    addCrypto: WalletApi.addCryptoAccount,
    verifyACH: WalletApi.verifyACHAccount,
    linkACH: WalletApi.linkACHAccount,
    removeAccount: WalletApi.removeAccount,
    setDefault: WalletApi.updateDefaultAccount,
    billTo: WalletApi.updateAccountDefaultAddress,
    getAccountLimit: WalletApi.getAccountLimit,
    createAccountLimit: WalletApi.createAccountLimit,
    removeAccountLimit: WalletApi.removeAccountLimit,
    getAccountSnooze: WalletApi.getAccountSnooze,
    createAccountSnooze: WalletApi.createAccountSnooze,
  }
}

export function useAddresses() {
  const { addresses } = useWallet()
  return { addresses, createAddress, deleteAddress }
}
