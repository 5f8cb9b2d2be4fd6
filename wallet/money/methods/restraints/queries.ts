import { type AccountLimit, WalletApi } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'

/** What players forbid one of their payment methods is read afresh each time they look at it. */
const READ_AFRESH = { staleTime: 0, gcTime: 0 }

export function useSpendingLimit(accountId: string) {
  return useAccountQuery({
    queryKey: ['wallet', 'restraints', accountId, 'limit'],
    queryFn: () => WalletApi.getAccountLimit(accountId),
    select: answer => answer.account_limit ?? null,
    ...READ_AFRESH,
  })
}

export function usePause(accountId: string) {
  return useAccountQuery({
    queryKey: ['wallet', 'restraints', accountId, 'pause'],
    queryFn: () => WalletApi.getAccountSnooze(accountId),
    select: answer => answer.account_snooze ?? null,
    ...READ_AFRESH,
  })
}

export function useRemoveSpendingLimit() {
  return useWrite({
    mutationFn: ({ account_limit_id }: AccountLimit) =>
      WalletApi.removeAccountLimit(account_limit_id),
    itemOf: ({ account_id }) => account_id,
    meta: { changes: 'paymentLimit', errorTitle: 'Could not remove that limit' },
  })
}
