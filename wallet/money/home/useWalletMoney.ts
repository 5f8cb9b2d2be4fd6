import { useBalance } from '@quorvex/frame/player'
import { useDepositLimit, useWalletActivity } from '@quorvex/wallet/core'
import { allClearBy, walletMoney } from '../rules/walletMoney'

/** Stale it is then only once something may have changed it, or when it couldn't be read. */
const UNTIL_CHANGED = { staleTime: Number.POSITIVE_INFINITY }

/** What the player has, and how much of it is still clearing: both stand in one record, which is pushed. */
export function useWalletMoney() {
  const balance = useBalance(UNTIL_CHANGED)
  const limit = useDepositLimit()
  const activity = useWalletActivity()
  // Where the balance doesn't tell what is clearing, the limits do.
  const reads = balance.data?.clearing_balance === undefined ? [balance, limit] : [balance]
  const isKnown = reads.every(read => read.data !== undefined)
  const lastMoney = isKnown ? walletMoney(balance.data, limit.data) : undefined
  return {
    cash: balance.data && walletMoney(balance.data),
    /** Absent while nobody knows. */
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
    /** What the figures are worked out of. */
    reads,
  }
}

type Read = Pick<ReturnType<typeof useBalance>, 'isError' | 'isFetching' | 'failureCount'>

/** It has failed, and what it told before may have changed; also while it's tried again. */
export function hasTrouble({ isError, isFetching, failureCount }: Read): boolean {
  return isError || (isFetching && failureCount > 0)
}
