import type { DepositLimit, PlayerBalance } from '@quorvex/api'
import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit, useWalletActivity } from '@quorvex/wallet/core'
import { useState } from 'react'
import { allClearBy, walletMoney } from '../rules/walletMoney'

/** Stale it is then only once something may have changed it, or when it couldn't be read. */
const UNTIL_CHANGED = { staleTime: Number.POSITIVE_INFINITY }

type Known = { balance: PlayerBalance; limit: DepositLimit }

/**
 * What the player has. How much of it is still clearing, only the limits tell: the two count together, and
 * only while both have been read since the cash last changed.
 */
export function useWalletMoney() {
  const balance = useBalance(UNTIL_CHANGED)
  const limit = useDepositLimit()
  const activity = useWalletActivity()
  const reads = [balance, limit]
  const now = reads.every(read => !read.isStale) &&
    balance.data &&
    limit.data && { balance: balance.data, limit: limit.data }
  const [known, setKnown] = useState<Known>()
  if (now && (now.balance !== known?.balance || now.limit !== known.limit)) setKnown(now)
  const lastMoney = known && walletMoney(known.balance, known.limit)
  return {
    cash: balance.data && walletMoney(balance.data),
    /** Absent while nobody knows. */
    money: now && !reads.some(hasTrouble) ? lastMoney : undefined,
    /** As last known, whatever has changed since: what stands on a page keeps its place. */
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
