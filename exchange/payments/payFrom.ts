import type { PlayerBalance } from '@quorvex/api'
import type { Pass } from '@quorvex/exchange/gate'
import { toCents } from '@quorvex/exchange/money'
import { BALANCES, walletKeys } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'

export type Payment = Pass & { amount: number }

type BalanceAnswer = { player_balance?: PlayerBalance }

export function sumOf(amounts: number[]): number {
  return toCents(amounts.reduce((sum, amount) => sum + Math.abs(amount), 0))
}

/**
 * Takes a payment out of the balance shown, before the service confirms it, and returns the way
 * back. What was pushed or read meanwhile may know of the refusal already, and stays: added to that,
 * the payment would count twice.
 */
export async function payFrom(
  queryClient: QueryClient,
  { paidFrom, amount }: Payment,
): Promise<() => void> {
  const cost = sumOf([amount])
  if (cost === 0) return () => undefined
  // Its answer would still hold the money. The first goes on: until it comes, the balance is unknown.
  await queryClient.cancelQueries({
    queryKey: walletKeys.balance,
    predicate: ({ state }) => state.data !== undefined,
  })
  const { field } = BALANCES[paidFrom]
  const balance = () => queryClient.getQueryData<BalanceAnswer>(walletKeys.balance)
  const before = balance()
  const purses = before?.player_balance
  if (!purses) return () => undefined
  const left = Math.max(0, toCents((purses[field] ?? 0) - cost))
  queryClient.setQueryData<BalanceAnswer>(walletKeys.balance, {
    ...before,
    player_balance: { ...purses, [field]: left },
  })
  const paid = balance()
  return () => {
    if (balance() === paid) queryClient.setQueryData(walletKeys.balance, before)
  }
}
