import type { BalanceChange, PlayerBalance } from '@quorvex/api'
import { patchQuery, refetchQuery } from '@quorvex/frame/freshness'
import { walletKeys } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { usePush } from '../socket/useSocket'

type BalanceResponse = { player_balance: PlayerBalance }

/** Keeps the player's cached balance up to date. Mounted once for the whole app. */
export function useBalanceRealtime() {
  const queryClient = useQueryClient()
  const { authenticated } = useApi()
  usePush('balance', push => {
    if (!authenticated) return
    const isLoaded = queryClient.getQueryData(walletKeys.balance) !== undefined
    mergeBalance(queryClient, push.data ?? push)
    // A push may not contain all balances, so fetch them too.
    if (!isLoaded) void refetchQuery(queryClient, walletKeys.balance)
  })
}

/**
 * Applies a push to the cached balance, even if none has been fetched yet. Amounts that are
 * missing in the push don't change.
 */
export function mergeBalance(queryClient: QueryClient, { cash, promo, balance }: BalanceChange) {
  const merge = ({ player_balance: before }: BalanceResponse): BalanceResponse => ({
    player_balance: {
      ...before,
      ...balance,
      balance: cash ?? balance?.balance ?? before.balance,
      promo_balance: promo ?? balance?.promo_balance ?? before.promo_balance,
    },
  })
  patchQuery(queryClient, walletKeys.balance, merge, { player_balance: {} })
}
