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
 * only while both have been read since money last moved.
 */
export function useWalletMoney() {
  const balance = useBalance(UNTIL_CHANGED)
  const limit = useDepositLimit()
  const activity = useWalletActivity()
  const reads = [balance, limit]
  const now = !balance.isStale &&
    !limit.isStale &&
    balance.data &&
    limit.data && { balance: balance.data, limit: limit.data }
  const [known, setKnown] = useState<Known>()
  if (now && (now.balance !== known?.balance || now.limit !== known.limit)) setKnown(now)
  return {
    cash: balance.data && walletMoney(balance.data),
    /** Absent while nobody knows. */
    money: now ? walletMoney(now.balance, now.limit) : undefined,
    /** As last known: what stands on a page keeps its place while it is read anew. */
    lastMoney: known && walletMoney(known.balance, known.limit),
    depositLimit: limit.data,
    clearsBy: allClearBy(
      activity.data?.pages.flatMap(page => page.transactions ?? []) ?? [],
      limit.data,
    ),
    /** Well or badly: a read that failed goes on trying, and the page stays meanwhile. */
    hasAskedForCash: balance.isFetched,
    limit,
    isPending: reads.some(read => read.isPending),
    /** Nothing is here yet, and the read failed. */
    hasFailed: reads.some(read => read.isLoadingError),
    isUnread: reads.some(read => read.isError),
    readAgain: () => void Promise.all(reads.map(read => read.refetch())),
  }
}
