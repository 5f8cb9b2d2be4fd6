import { getMyAccounts, getPlayerBalance } from '@quorvex/api'
import { useAccountQuery } from './accountQuery'

export const walletKeys = {
  balance: ['wallet', 'balance'] as const,
  accounts: ['wallet', 'accounts'] as const,
  settings: ['wallet', 'settings'] as const,
  limits: ['wallet', 'limits'] as const,
  orders: ['wallet', 'orders'] as const,
}

export const balanceQuery = {
  queryKey: walletKeys.balance,
  queryFn: getPlayerBalance,
  staleTime: 10_000,
}

/** Returns the player's balances. Pushes keep them up to date. */
export function useBalance() {
  return useAccountQuery({ ...balanceQuery, select: response => response.player_balance })
}

export function useWalletAccounts() {
  return useAccountQuery({
    queryKey: walletKeys.accounts,
    queryFn: getMyAccounts,
    select: response => response.accounts ?? [],
    staleTime: 30_000,
    // The player may return from linking an account on the bank's website.
    refetchOnWindowFocus: 'always',
  })
}
