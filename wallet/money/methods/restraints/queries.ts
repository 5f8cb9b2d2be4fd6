import { type AccountLimit, type PaymentAccount, WalletApi } from '@quorvex/api'
import { useSideAnswer } from '@quorvex/frame'
import { useNow } from '@quorvex/frame/dates'
import { useAccountQuery } from '@quorvex/frame/player'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { hindranceOf, spendableOf } from './restraints'

/** What players forbid one of their payment methods is read afresh each time they look at it. */
const READ_AFRESH = { staleTime: 0, gcTime: 0 }

export function useSpendingLimit(accountId: string, enabled = true) {
  return useAccountQuery({
    enabled,
    queryKey: ['wallet', 'restraints', accountId, 'limit'],
    queryFn: () => WalletApi.getAccountLimit(accountId),
    select: answer => answer.account_limit ?? null,
    ...READ_AFRESH,
  })
}

export function usePause(accountId: string, enabled = true) {
  return useAccountQuery({
    enabled,
    queryKey: ['wallet', 'restraints', accountId, 'pause'],
    queryFn: () => WalletApi.getAccountSnooze(accountId),
    select: answer => answer.account_snooze ?? null,
    ...READ_AFRESH,
  })
}

/** What keeps a payment method from paying, where the player chooses one. Unread, nothing does. */
export function useRestraints(account: PaymentAccount | undefined, isAsked = true) {
  const enabled = isAsked && account !== undefined
  const accountId = account?.account_id ?? ''
  const limit = useSpendingLimit(accountId, enabled)
  const pause = usePause(accountId, enabled)
  const now = useNow(pause.data?.end_datetime, limit.data?.reset_datetime)
  return {
    isAwaited: useSideAnswer([limit, pause], enabled) === 'awaited',
    hindrance: account && hindranceOf(account, pause.data, now),
    spendable: spendableOf(limit.data, now),
  }
}

export function useRemoveSpendingLimit() {
  return useWrite({
    mutationFn: ({ account_id, account_limit_id }: AccountLimit) =>
      sendOrFind(
        () => WalletApi.removeAccountLimit(account_limit_id).then(() => true),
        async () => {
          const { account_limit } = await WalletApi.getAccountLimit(account_id)
          return account_limit?.account_limit_id === account_limit_id ? undefined : true
        },
      ),
    meta: { changes: 'paymentLimit', errorTitle: 'Could not remove that limit' },
  })
}
