import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit, useWalletActivity } from '@quorvex/wallet/core'
import { useState } from 'react'
import { allClearBy, type WalletMoney, walletMoney } from '../rules/walletMoney'

/** What the player has. How much of it is still clearing, only the limits tell. */
export function useWalletMoney() {
  const balance = useBalance()
  const limit = useDepositLimit()
  const activity = useWalletActivity()
  const reads = [balance, limit]
  const money = balance.data && limit.data && walletMoney(balance.data, limit.data)
  return {
    cash: balance.data && walletMoney(balance.data),
    money: useUnpromised(money, limit.isFetching || limit.isError),
    depositLimit: limit.data,
    clearsBy: allClearBy(
      activity.data?.pages.flatMap(page => page.transactions ?? []) ?? [],
      limit.data,
    ),
    /** Well or badly: a read that failed goes on trying, and the page stays meanwhile. */
    hasAskedForCash: balance.isFetched,
    limit,
    isPending: reads.some(read => read.isPending),
    hasFailed: reads.some(read => read.isLoadingError),
    readAgain: () => void Promise.all(reads.map(read => read.refetch())),
  }
}

/**
 * The balance is pushed, and the limits follow a moment later: until they say how much of new cash is
 * clearing, no more of it counts as withdrawable than before. That read may fail, too.
 */
function useUnpromised(money: WalletMoney | undefined, isLimitOld: boolean) {
  const [most, setMost] = useState<number>()
  if (!money) return undefined
  if (!isLimitOld && most !== money.withdrawable) setMost(money.withdrawable)
  if (!isLimitOld || most === undefined) return money
  return { ...money, withdrawable: Math.min(most, money.withdrawable) }
}
