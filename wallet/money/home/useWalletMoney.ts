import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit } from '@quorvex/wallet/core'
import { walletMoney } from '../rules/walletMoney'

/** What the player has. How much of it is still clearing, only the limits tell. */
export function useWalletMoney() {
  const balance = useBalance()
  const limit = useDepositLimit()
  const reads = [balance, limit]
  return {
    cash: balance.data && walletMoney(balance.data),
    money: balance.data && limit.data && walletMoney(balance.data, limit.data),
    depositLimit: limit.data,
    /** Well or badly: a read that failed goes on trying, and the page stays meanwhile. */
    hasAskedForCash: balance.isFetched,
    hasAskedForLimit: limit.isFetched,
    isPending: reads.some(read => read.isPending),
    hasFailed: reads.some(read => read.isLoadingError),
    readAgain: () => void Promise.all(reads.map(read => read.refetch())),
  }
}
