import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit } from '@quorvex/wallet/core'
import { useState } from 'react'
import { type WalletMoney, walletMoney } from '../rules/walletMoney'

/** What the player has, and how much of it is still clearing. */
export function useWalletMoney() {
  const balance = useBalance()
  const limit = useDepositLimit()
  const money = balance.data && limit.data && walletMoney(balance.data, limit.data)
  const isAwaited = limit.isFetching || limit.isError
  const isLimitOld = isAwaited && limit.dataUpdatedAt < balance.dataUpdatedAt
  const [lastWithdrawable, setLastWithdrawable] = useState<number>()
  if (money && !isLimitOld && money.withdrawable !== lastWithdrawable) {
    setLastWithdrawable(money.withdrawable)
  }
  return {
    /** Known from the balance alone. */
    cash: balance.data && walletMoney(balance.data),
    money: isLimitOld ? atMost(lastWithdrawable, money) : money,
    depositLimit: limit.data,
    /** Nothing is here yet, and the read failed. */
    hasFailed: balance.isLoadingError || limit.isLoadingError,
    readAgain: () => Promise.all([balance.refetch(), limit.refetch()]),
  }
}

/** What has come in since the limits were read may still be clearing: until they tell, no more can go out than before. */
function atMost(last: number | undefined, money: WalletMoney | undefined) {
  if (!money || last === undefined) return undefined
  return { ...money, withdrawable: Math.min(last, money.withdrawable) }
}
