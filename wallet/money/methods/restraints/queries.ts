import { type AccountLimit, type PaymentAccount, WalletApi } from '@quorvex/api'
import { useNow } from '@quorvex/frame/dates'
import { useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import type { Restraints } from '../../rules/restraints'

const ALWAYS_REFETCH = {
  /** Fetched again whenever a page needs them, so that no outdated limit or pause is shown. */
  staleTime: 0,
  gcTime: 0,
  // No toast when it fails: the payment method's page shows the error, and transfers work without it.
  meta: { silent: true },
}

export function useSpendingLimit(accountId: string, enabled = true) {
  return useAccountQuery({
    queryKey: ['wallet', 'restraints', accountId, 'limit'],
    queryFn: () => WalletApi.getAccountLimit(accountId),
    select: answer => answer.account_limit ?? null,
    enabled,
    ...ALWAYS_REFETCH,
  })
}

export function usePause(accountId: string, enabled = true) {
  return useAccountQuery({
    queryKey: ['wallet', 'restraints', accountId, 'pause'],
    queryFn: () => WalletApi.getAccountSnooze(accountId),
    select: answer => answer.account_snooze ?? null,
    enabled,
    ...ALWAYS_REFETCH,
  })
}

/** The player's own restrictions on a payment method. The component re-renders when one of them ends. */
export function useRestraints(account?: PaymentAccount, isActive = true): Restraints {
  const { account_id = '' } = account ?? {}
  const enabled = isActive && account_id !== ''
  const limit = useSpendingLimit(account_id, enabled).data
  const pause = usePause(account_id, enabled).data
  return { limit, pause, now: useNow(pause?.end_datetime, limit?.reset_datetime) }
}

export function useRemoveSpendingLimit() {
  return useWrite({
    mutationFn: ({ account_limit_id }: AccountLimit) =>
      WalletApi.removeAccountLimit(account_limit_id),
    itemOf: ({ account_id }) => account_id,
    meta: { changes: 'paymentLimit', errorTitle: 'Could not remove that limit' },
  })
}
