import type { BalanceChange, PlayerBalance } from '@quorvex/api'
import { bringIn, refresh } from '@quorvex/frame/freshness'
import { walletKeys } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { usePush } from '../socket/useSocket'

type BalanceAnswer = { player_balance: PlayerBalance }

/** Keeps the player's balance live for the whole app: mounted once, beside the screens. */
export function useBalanceRealtime() {
  const queryClient = useQueryClient()
  const { authenticated } = useApi()
  usePush('balance', push => {
    if (!authenticated) return
    const isRead = queryClient.getQueryData(walletKeys.balance) !== undefined
    mergeBalance(queryClient, push.data ?? push)
    // A push alone tells not every purse.
    if (!isRead) void refresh(queryClient, walletKeys.balance)
  })
}

/** A push counts also before the first read; what it doesn't tell stays unknown. */
export function mergeBalance(queryClient: QueryClient, { cash, promo, balance }: BalanceChange) {
  const merge = ({ player_balance: before }: BalanceAnswer): BalanceAnswer => ({
    player_balance: {
      ...before,
      ...balance,
      balance: cash ?? balance?.balance ?? before.balance,
      promo_balance: promo ?? balance?.promo_balance ?? before.promo_balance,
    },
  })
  bringIn(queryClient, walletKeys.balance, merge, { player_balance: {} })
}
