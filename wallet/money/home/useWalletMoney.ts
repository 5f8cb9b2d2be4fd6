import type { PlayerBalance } from '@quorvex/api'
import { useAccountQuery, useBalance, walletKeys } from '@quorvex/frame/player'
import { type KnownLimit, useDepositLimit, useWalletActivity } from '@quorvex/wallet/core'
import { skipToken, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { allClearBy, moneySince, type WalletMoney, walletMoney } from '../rules/walletMoney'

/** Stale it is then only once something may have changed it, or when it couldn't be read. */
const UNTIL_CHANGED = { staleTime: Number.POSITIVE_INFINITY }

/**
 * What the player has. How much of it is still clearing, only the limits tell: the two count together once
 * both have been read since money last moved. Until then the last figures stand, as far as they surely hold.
 */
export function useWalletMoney() {
  const balance = useBalance(UNTIL_CHANGED)
  const limit = useDepositLimit()
  const activity = useWalletActivity()
  const reads = [balance, limit]
  const lastMoney = useLastMoney(balance, limit)
  return {
    cash: balance.data && walletMoney(balance.data),
    /** Absent while nobody knows: before the first answer, and after a read that failed. */
    money: reads.some(hasTrouble) ? undefined : lastMoney,
    /** As last known, whatever has failed since: what stands on a page keeps its place. */
    lastMoney,
    depositLimit: limit.data,
    clearsBy: allClearBy(
      activity.data?.pages.flatMap(page => page.transactions ?? []) ?? [],
      limit.data,
    ),
    /** Well or badly: a read that failed goes on trying, and the page stays meanwhile. */
    hasAskedForCash: balance.isFetched,
    isPending: reads.some(read => read.isPending),
    /** Nothing is here yet, and the read failed. */
    hasFailed: reads.some(read => read.isLoadingError),
    readAgain: () => void Promise.all(reads.map(read => read.refetch())),
    /** What all of this is worked out of. */
    reads,
  }
}

type Read = Pick<ReturnType<typeof useBalance>, 'isError' | 'isFetching' | 'failureCount'>

/** It has failed, and what it told before may have changed; also while it's tried again. */
export function hasTrouble({ isError, isFetching, failureCount }: Read): boolean {
  return isError || (isFetching && failureCount > 0)
}

/** Longer than one page of the wallet takes to give way to the next. */
const BETWEEN_PAGES_MS = 2_000

/** Kept beside the player's records for as long as a page follows each move of the money. */
function useLastMoney(
  balance: ReturnType<typeof useBalance>,
  limit: ReturnType<typeof useDepositLimit>,
): WalletMoney | undefined {
  const queryClient = useQueryClient()
  const { data: known } = useAccountQuery<WalletMoney>({
    queryKey: walletKeys.money,
    queryFn: skipToken,
    gcTime: BETWEEN_PAGES_MS,
  })
  const [openedAt] = useState(Date.now)
  const reading = {
    isNew: !balance.isStale && !limit.isStale,
    isOfNow: limit.dataUpdatedAt > openedAt,
  }
  const money =
    balance.data && limit.data ? moneyNow(balance.data, limit.data, reading, known) : undefined
  useEffect(() => {
    if (money) queryClient.setQueryData(walletKeys.money, money)
  }, [queryClient, money])
  return money
}

function moneyNow(
  balance: PlayerBalance,
  limit: KnownLimit,
  { isNew, isOfNow }: { isNew: boolean; isOfNow: boolean },
  known: WalletMoney | undefined,
): WalletMoney | undefined {
  if (isNew) return walletMoney(balance, limit)
  if (known) return moneySince(known, balance)
  // While an order fills bit by bit, the limits are always being read anew: what they told of the same cash
  // since the page opened will do at first.
  const isOfThisCash = isOfNow && limit.cashThen !== undefined && limit.cashThen === balance.balance
  return isOfThisCash ? walletMoney(balance, limit) : undefined
}
