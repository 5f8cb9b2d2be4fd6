import { getPlayerBalance, WalletApi } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { useQueryClient } from '@tanstack/react-query'
import { useAccountQuery } from './accountQuery'

export const walletKeys = {
  all: ['wallet'] as const,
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
  meta: { pushedTo: 'player' as const },
}

/** What the player holds. Pushes keep it current between reads. */
export function useBalance() {
  return useAccountQuery({ ...balanceQuery, select: answer => answer.player_balance })
}

export function useWalletAccounts() {
  return useAccountQuery({
    queryKey: walletKeys.accounts,
    queryFn: WalletApi.getMyAccounts,
    select: answer => answer.accounts ?? [],
    staleTime: 30_000,
  })
}

/** Gives the way to have everything about the wallet read again. */
export function useInvalidateWallet() {
  const queryClient = useQueryClient()
  return () => queryClient.invalidateQueries({ queryKey: walletKeys.all })
}

export function useCancelTransaction() {
  const invalidateWallet = useInvalidateWallet()
  return useWrite({
    mutationFn: (transactionId: string) => WalletApi.cancelTransaction(transactionId),
    itemOf: transactionId => transactionId,
    onSuccess: invalidateWallet,
  })
}
