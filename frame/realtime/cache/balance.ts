import type { PlayerBalance } from '@quorvex/api'
import { walletKeys } from '@quorvex/frame/player'
import { useOnForeground } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import type { BalanceChange } from '../socket/messages'
import { usePlayerSocket } from '../socket/useSocket'
import { patchAnswer } from './patchAnswer'
import { refresher } from './refresher'

type BalanceAnswer = { player_balance: PlayerBalance }

/** Keeps the player's balance live for the whole app: mounted once, beside the screens. */
export function useBalanceRealtime() {
  const queryClient = useQueryClient()
  const { authenticated } = useApi()
  const { onBalanceUpdate } = usePlayerSocket()

  useEffect(() => {
    if (!authenticated) return
    const refresh = refresher(queryClient, walletKeys.balance)
    const refreshWhatCashMoves = [walletKeys.limits, walletKeys.orders].map(queryKey =>
      refresher(queryClient, queryKey),
    )
    return onBalanceUpdate(push => {
      const before = cashIn(queryClient)
      mergeBalance(queryClient, push.data ?? push)
      // The answer under way may be older than this push; a push alone tells not every purse.
      if (before === undefined || queryClient.isFetching({ queryKey: walletKeys.balance }) > 0) {
        void refresh()
      }
      // A deposit that ended elsewhere is still clearing: by the old limits it could be withdrawn.
      if (cashIn(queryClient) !== before) {
        for (const refreshOther of refreshWhatCashMoves) void refreshOther()
      }
    })
  }, [authenticated, queryClient, onBalanceUpdate])

  useOnForeground(() => {
    if (authenticated) void queryClient.invalidateQueries({ queryKey: walletKeys.balance })
  })
}

function cashIn(queryClient: QueryClient): number | undefined {
  const cash = queryClient.getQueryData<BalanceAnswer>(walletKeys.balance)?.player_balance.balance
  return cash === undefined ? undefined : Number(cash)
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
  patchAnswer(queryClient, walletKeys.balance, merge, { player_balance: {} })
}
