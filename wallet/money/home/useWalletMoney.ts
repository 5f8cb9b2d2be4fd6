import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit } from '@quorvex/wallet/core'
import { useState } from 'react'
import { type WalletMoney, walletMoney } from '../rules/walletMoney'

/** The player's cash, and how much of it can be withdrawn or is still clearing. */
export function useWalletMoney() {
  const balance = useBalance()
  const limit = useDepositLimit()
  const calculated = balance.data && limit.data && walletMoney(balance.data, limit.data)
  const [lastWithdrawable, setLastWithdrawable] = useState<number>()
  if (calculated && !limit.isStale && calculated.withdrawable !== lastWithdrawable) {
    setLastWithdrawable(calculated.withdrawable)
  }
  const money = limit.isStale ? capWithdrawable(lastWithdrawable, calculated) : calculated
  return {
    /** Available as soon as the balance is loaded, without the deposit limits. */
    cash: balance.data && walletMoney(balance.data),
    money,
    depositLimit: limit.data,
    /** Whether loading has failed and there is no cached data to show. */
    hasFailed: balance.isLoadingError || (!money && limit.isError),
    refetch: () => Promise.all([balance.refetch(), limit.refetch()]),
  }
}

/**
 * Keeps the withdrawable amount at or below its last known value. Until the limits are refetched, nobody
 * knows whether money that has arrived since then is still clearing.
 */
function capWithdrawable(last: number | undefined, money: WalletMoney | undefined) {
  if (!money || last === undefined) return undefined
  return { ...money, withdrawable: Math.min(last, money.withdrawable) }
}
