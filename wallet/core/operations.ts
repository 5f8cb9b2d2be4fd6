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

/**
 * The payment methods, and what the player forbids them, for code that uses the wallet as a package. The app's own
 * pages send their writes with `useSubmit`, which says what they change.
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

/** Each write gives its answer once the list that it has changed is read anew. */
function followedBy(read: () => Promise<void>) {
  return <Args extends unknown[], Answer>(write: (...args: Args) => Promise<Answer>) =>
    async (...args: Args) => {
      const answer = await write(...args)
      await read()
      return answer
    }
}
