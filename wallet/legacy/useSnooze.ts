import type { PaymentAccount } from '@quorvex/api'
import { useAccounts } from '@quorvex/wallet/core'
import { useQuery } from '@tanstack/react-query'

/** The pause that the player has put on the account. Unread, it counts as none. */
export function useSnooze(account?: PaymentAccount) {
  const { getAccountSnooze } = useAccounts()
  const accountId = account?.account_id ?? ''
  const pause = useQuery({
    queryKey: ['wallet', 'snooze', accountId],
    queryFn: async () => (await getAccountSnooze(accountId)).account_snooze ?? null,
    enabled: accountId !== '',
    meta: { silent: true },
  })
  return pause.data ?? undefined
}
