import type { Numeric, PlayerBalance } from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import { BALANCES, type BalanceKind, purseAmount, walletKeys } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'

export type Payment = { paidFrom: BalanceKind; amount: number }

type BalanceAnswer = { player_balance?: PlayerBalance }

export function sumOf(amounts: Numeric[]): number {
  return toCents(amounts.reduce<number>((sum, amount) => sum + Math.abs(Number(amount) || 0), 0))
}

/**
 * Takes a payment out of the balance shown, before the service confirms it, and returns the way
 * back. That gives back what was really taken, on top of whatever was pushed meanwhile.
 */
export async function payFrom(
  queryClient: QueryClient,
  { paidFrom, amount }: Payment,
): Promise<() => void> {
  const cost = sumOf([amount])
  if (cost === 0) return () => undefined
  // Its answer would still hold the money.
  await queryClient.cancelQueries({ queryKey: walletKeys.balance })
  const taken = shift(queryClient, paidFrom, -cost)
  return () => shift(queryClient, paidFrom, -taken)
}

/** Returns by how much the balance really moved: it never falls below nothing. */
function shift(queryClient: QueryClient, kind: BalanceKind, amount: number): number {
  const { field } = BALANCES[kind]
  const answer = queryClient.getQueryData<BalanceAnswer>(walletKeys.balance)
  const before = purseAmount(answer?.player_balance?.[field])
  if (before === undefined) return 0
  const after = Math.max(0, toCents(before + amount))
  queryClient.setQueryData<BalanceAnswer>(walletKeys.balance, {
    ...answer,
    player_balance: { ...answer?.player_balance, [field]: after },
  })
  return toCents(after - before)
}
