import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit } from '@quorvex/wallet/core'
import { walletMoney } from '../rules/walletMoney'

/** What the player has, and how much of it is still clearing. */
export function useWalletMoney() {
  const balance = useBalance()
  const limit = useDepositLimit()
  return {
    /** Known from the balance alone. */
    cash: balance.data && walletMoney(balance.data),
    money: balance.data && limit.data && walletMoney(balance.data, limit.data),
    depositLimit: limit.data,
    /** Nothing is here yet, and the read failed. */
    hasFailed: balance.isLoadingError || limit.isLoadingError,
    readAgain: () => Promise.all([balance.refetch(), limit.refetch()]),
  }
}
