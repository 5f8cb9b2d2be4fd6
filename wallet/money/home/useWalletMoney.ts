import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit } from '@quorvex/wallet/core'
import { useState } from 'react'
import { type WalletMoney, walletMoney } from '../rules/walletMoney'

/** What the player has, and how much of it is still clearing. */
export function useWalletMoney() {
  const balance = useBalance()
  const limit = useDepositLimit()
  const reckoned = balance.data && limit.data && walletMoney(balance.data, limit.data)
  const [lastWithdrawable, setLastWithdrawable] = useState<number>()
  if (reckoned && !limit.isStale && reckoned.withdrawable !== lastWithdrawable) {
    setLastWithdrawable(reckoned.withdrawable)
  }
  const money = limit.isStale ? atMost(lastWithdrawable, reckoned) : reckoned
  return {
    /** Known from the balance alone. */
    cash: balance.data && walletMoney(balance.data),
    money,
    depositLimit: limit.data,
    /** Nothing is here yet, and the read failed. */
    hasFailed: balance.isLoadingError || (!money && limit.isError),
    readAgain: () => Promise.all([balance.refetch(), limit.refetch()]),
  }
}

/** What has come in since the limits were read may still be clearing: until they tell, no more can go out than before. */
function atMost(last: number | undefined, money: WalletMoney | undefined) {
  if (!money || last === undefined) return undefined
  return { ...money, withdrawable: Math.min(last, money.withdrawable) }
}
