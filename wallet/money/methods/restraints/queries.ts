import { type AccountLimit, type PaymentAccount, WalletApi } from '@quorvex/api'
import { useNow } from '@quorvex/frame/dates'
import { useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import type { Restraints } from '../../rules/restraints'

const READ_AFRESH = {
  /** What players forbid one of their payment methods is read afresh each time they look at it. */
  staleTime: 0,
  gcTime: 0,
  // The method's page says itself what it lacks, and no transfer waits for it.
  meta: { silent: true },
}

export function useSpendingLimit(accountId: string, enabled = true) {
  return useAccountQuery({
    queryKey: ['wallet', 'restraints', accountId, 'limit'],
    queryFn: () => WalletApi.getAccountLimit(accountId),
    select: answer => answer.account_limit ?? null,
    enabled,
    ...READ_AFRESH,
  })
}

export function usePause(accountId: string, enabled = true) {
  return useAccountQuery({
    queryKey: ['wallet', 'restraints', accountId, 'pause'],
    queryFn: () => WalletApi.getAccountSnooze(accountId),
    select: answer => answer.account_snooze ?? null,
    enabled,
    ...READ_AFRESH,
  })
}

/** What the player forbids the method that money is about to move with, until it ends. */
export function useRestraints(account?: PaymentAccount, isAsked = true): Restraints {
  const { account_id = '' } = account ?? {}
  const enabled = isAsked && account_id !== ''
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
