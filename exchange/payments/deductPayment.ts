import type { PlayerBalance } from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { roundToCents } from '@quorvex/exchange/money'
import { BALANCES, walletKeys } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'

export type Payment = PaymentApproval & { amount: number }

type BalanceResponse = { player_balance?: PlayerBalance }

export function totalCost(amounts: number[]): number {
  return roundToCents(amounts.reduce((sum, amount) => sum + Math.abs(amount), 0))
}

/**
 * Optimistically subtracts a payment from the cached balance. Returns a function that rolls this back after
 * a refusal. If a push or refetch has replaced the balance since, the rollback does nothing, so that it
 * doesn't overwrite the newer balance.
 */
export async function deductPayment(
  queryClient: QueryClient,
  { paidFrom, amount }: Payment,
): Promise<() => void> {
  const cost = totalCost([amount])
  if (cost === 0) return () => undefined
  // A refetch in flight could bring back the balance from before the payment. The very first fetch continues,
  // because there is no balance to show without it.
  await queryClient.cancelQueries({
    queryKey: walletKeys.balance,
    predicate: ({ state }) => state.data !== undefined,
  })
  const { field } = BALANCES[paidFrom]
  const balance = () => queryClient.getQueryData<BalanceResponse>(walletKeys.balance)
  const before = balance()
  const balances = before?.player_balance
  if (!balances) return () => undefined
  const left = Math.max(0, roundToCents((balances[field] ?? 0) - cost))
  queryClient.setQueryData<BalanceResponse>(walletKeys.balance, {
    ...before,
    player_balance: { ...balances, [field]: left },
  })
  const paid = balance()
  return () => {
    if (balance() === paid) queryClient.setQueryData(walletKeys.balance, before)
  }
}
