import { WalletApi } from '@quorvex/api'
import { useAccountQuery, walletKeys } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'

const restraintKeys = {
  limit: (accountId: string) => [...walletKeys.all, 'restraints', accountId, 'limit'],
  pause: (accountId: string) => [...walletKeys.all, 'restraints', accountId, 'pause'],
}

/** What players forbid one of their payment methods is read afresh each time they look at it. */
const READ_AFRESH = { staleTime: 0, gcTime: 0 }

export function useSpendingLimit(accountId: string) {
  return useAccountQuery({
    queryKey: restraintKeys.limit(accountId),
    queryFn: () => WalletApi.getAccountLimit(accountId),
    select: answer => answer.account_limit ?? null,
    ...READ_AFRESH,
  })
}

export function usePause(accountId: string) {
  return useAccountQuery({
    queryKey: restraintKeys.pause(accountId),
    queryFn: () => WalletApi.getAccountSnooze(accountId),
    select: answer => answer.account_snooze ?? null,
    ...READ_AFRESH,
  })
}

export function useRemoveSpendingLimit(accountId: string) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: (limitId: string) => WalletApi.removeAccountLimit(limitId),
    // Also after a failure: an answer that was lost may have been a yes.
    onSettled: () => queryClient.invalidateQueries({ queryKey: restraintKeys.limit(accountId) }),
    meta: { errorTitle: 'Could not remove that limit' },
  })
}
