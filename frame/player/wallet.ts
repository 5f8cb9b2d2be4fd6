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

/** What the player holds. Pushes keep it current between reads. */
export function useBalance() {
  return useAccountQuery({ ...balanceQuery, select: answer => answer.player_balance })
}

export function useWalletAccounts() {
  return useAccountQuery({
    queryKey: walletKeys.accounts,
    queryFn: getMyAccounts,
    select: answer => answer.accounts ?? [],
    staleTime: 30_000,
    // The player may come back from linking a bank.
    refetchOnWindowFocus: 'always',
  })
}
