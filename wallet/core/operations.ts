import { createAddress, deleteAddress, WalletApi } from '@quorvex/api'
import { useWallet } from './WalletProvider'

/** Agrees to the terms and handles the PIN. The settings in each response replace the cached ones. */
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

/**
 * Payment methods with their limits and pauses, for code that uses the wallet as a package. The app's own
 * pages send these writes with `useSubmit`, which also refetches everything else that they make stale.
 */
export function useAccounts() {
  const { accounts, refreshAccounts } = useWallet()
  const thenRead = followedBy(refreshAccounts)
  return {
    accounts,
    refreshAccounts,
    addCard: thenRead(WalletApi.addCardAccount),
    addACH: thenRead(WalletApi.addACHAccount),
    addCrypto: thenRead(WalletApi.addCryptoAccount),
    verifyACH: thenRead(WalletApi.verifyACHAccount),
    linkACH: thenRead(WalletApi.linkACHAccount),
    removeAccount: thenRead(WalletApi.removeAccount),
    setDefault: thenRead(WalletApi.updateDefaultAccount),
    getAccountLimit: WalletApi.getAccountLimit,
    createAccountLimit: WalletApi.createAccountLimit,
    removeAccountLimit: WalletApi.removeAccountLimit,
    getAccountSnooze: WalletApi.getAccountSnooze,
    createAccountSnooze: WalletApi.createAccountSnooze,
  }
}

export function useAddresses() {
  const { addresses, refreshAddresses } = useWallet()
  const thenRead = followedBy(refreshAddresses)
  return {
    addresses,
    createAddress: thenRead(createAddress),
    deleteAddress: thenRead(deleteAddress),
  }
}

/** Wraps writes so that they resolve only after the list that they change has been refetched. */
function followedBy(read: () => Promise<void>) {
  return <Args extends unknown[], Answer>(write: (...args: Args) => Promise<Answer>) =>
    async (...args: Args) => {
      const answer = await write(...args)
      await read()
      return answer
    }
}
