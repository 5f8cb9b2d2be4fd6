import type { MarketType, Numeric, PlayerBalance } from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import { type ActiveBalance, purseAmount, walletKeys } from '@quorvex/frame/player'
import type { QueryClient } from '@tanstack/react-query'

/** The purse that pays for a contest. */
export type Pot = ActiveBalance['kind']

type BalanceAnswer = { player_balance?: PlayerBalance }

const FIELDS = {
  cash: 'balance',
  promo: 'promo_balance',
  zelto: 'free_market_balance',
} as const satisfies Record<Pot, keyof PlayerBalance>

export function potFor(marketType: MarketType | undefined, promo: boolean | undefined): Pot {
  if (marketType === 'FREE') return 'zelto'
  return promo ? 'promo' : 'cash'
}

export function sumOf(amounts: Numeric[]): number {
  return toCents(amounts.reduce<number>((sum, amount) => sum + Math.abs(Number(amount) || 0), 0))
}

/**
 * Takes a payment out of the balance shown, before the service confirms it, and returns the way
 * back. That gives back what was really taken, on top of whatever was pushed meanwhile.
 */
export async function payFrom(
  queryClient: QueryClient,
  pot: Pot,
  amount: number,
): Promise<() => void> {
  const cost = sumOf([amount])
  if (cost === 0) return () => undefined
  // Its answer would still hold the money.
  await queryClient.cancelQueries({ queryKey: walletKeys.balance })
  const taken = shift(queryClient, pot, -cost)
  return () => shift(queryClient, pot, -taken)
}

/** Returns by how much the balance really moved: it never falls below nothing. */
function shift(queryClient: QueryClient, pot: Pot, amount: number): number {
  const field = FIELDS[pot]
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
