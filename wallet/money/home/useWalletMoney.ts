import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit } from '@quorvex/wallet/core'
import { walletMoney } from '../rules/walletMoney'

/** What the player has, once both records that tell it have been read. */
export function useWalletMoney() {
  const balance = useBalance()
  const limit = useDepositLimit()
  const reads = [balance, limit]
  return {
    money: balance.data && limit.data && walletMoney(balance.data, limit.data),
    depositLimit: limit.data,
    /** Well or badly: a read that failed goes on trying, and the page stays meanwhile. */
    isFetched: reads.every(read => read.isFetched),
    isPending: reads.some(read => read.isPending),
    hasFailed: reads.some(read => read.isLoadingError),
    readAgain: () => void Promise.all(reads.map(read => read.refetch())),
  }
}
