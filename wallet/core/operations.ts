import { createAddress, deleteAddress, WalletApi } from '@quorvex/api'
import { useWallet } from './WalletProvider'

/** Agrees to the terms and handles the PIN. The settings in each response replace the cached ones. */
export function useWalletSettings() {
  const { settings, isPinAuthenticated, refreshSettings, updateSettings } = useWallet()

  const withSettingsUpdate =
    <Args extends unknown[]>(write: (...args: Args) => ReturnType<typeof WalletApi.agreeToTerms>) =>
    async (...args: Args) => {
      const response = await write(...args)
      const { wallet_settings } = response
      await (wallet_settings ? updateSettings(wallet_settings) : refreshSettings())
      return response
    }
  return {
    settings,
    isPinAuthenticated,
    hasPin: Boolean(settings?.pin),
    refreshSettings,
    agreeToTerms: withSettingsUpdate(WalletApi.agreeToTerms),
    setPin: withSettingsUpdate(WalletApi.setWalletPin),
    changePin: withSettingsUpdate(WalletApi.changeWalletPin),
    authenticatePin: withSettingsUpdate(WalletApi.authenticateWalletPin),
  }
}

/**
 * Payment methods with their limits and pauses, for code that uses the wallet as a package. The app's own
 * pages send these writes with `useSubmit`, which also refetches everything else that they make stale.
 */
export function useAccounts() {
  const { accounts, refreshAccounts } = useWallet()
  const withRefetch = refetchAfter(refreshAccounts)
  return {
    accounts,
    refreshAccounts,
    addCard: withRefetch(WalletApi.addCardAccount),
    addACH: withRefetch(WalletApi.addACHAccount),
    addCrypto: withRefetch(WalletApi.addCryptoAccount),
    verifyACH: withRefetch(WalletApi.verifyACHAccount),
    linkACH: withRefetch(WalletApi.linkACHAccount),
    removeAccount: withRefetch(WalletApi.removeAccount),
    setDefault: withRefetch(WalletApi.updateDefaultAccount),
    getAccountLimit: WalletApi.getAccountLimit,
    createAccountLimit: WalletApi.createAccountLimit,
    removeAccountLimit: WalletApi.removeAccountLimit,
    getAccountSnooze: WalletApi.getAccountSnooze,
    createAccountSnooze: WalletApi.createAccountSnooze,
  }
}

export function useAddresses() {
  const { addresses, refreshAddresses } = useWallet()
  const withRefetch = refetchAfter(refreshAddresses)
  return {
    addresses,
    createAddress: withRefetch(createAddress),
    deleteAddress: withRefetch(deleteAddress),
  }
}

/** Wraps writes so that they resolve only after the list that they change has been refetched. */
function refetchAfter(refetch: () => Promise<void>) {
  return <Args extends unknown[], Result>(write: (...args: Args) => Promise<Result>) =>
    async (...args: Args) => {
      const response = await write(...args)
      await refetch()
      return response
    }
}
