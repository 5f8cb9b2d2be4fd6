import {
  type DepositLimit,
  getMyAddresses,
  type PlayerAddress,
  WalletApi,
  type WithdrawLimit,
} from '@quorvex/api'
import { useAccountQuery, walletKeys } from '@quorvex/frame/player'
import { FEED_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useInfiniteQuery } from '@tanstack/react-query'

export const addressKeys = {
  mine: ['addresses', 'mine'] as const,
}

export function useWalletSettingsQuery() {
  return useAccountQuery({
    queryKey: walletKeys.settings,
    queryFn: WalletApi.getWalletSettings,
    select: answer => answer.wallet_settings,
    staleTime: 60_000,
  })
}

const LIMITS_FRESH = { staleTime: 300_000 }

export function useDepositLimit() {
  return useAccountQuery({
    queryKey: [...walletKeys.limits, 'deposit'],
    queryFn: WalletApi.getMyDepositLimit,
    select: (answer): DepositLimit => answer.player_deposit_limit ?? answer.deposit_limit ?? answer,
    ...LIMITS_FRESH,
  })
}

export function useWithdrawLimit() {
  return useAccountQuery({
    queryKey: [...walletKeys.limits, 'withdraw'],
    queryFn: WalletApi.getMyWithdrawLimit,
    select: (answer): WithdrawLimit =>
      answer.player_withdraw_limit ?? answer.withdraw_limit ?? answer,
    ...LIMITS_FRESH,
  })
}

const FULL_PAGE = 10

/** Fetches the orders of the player's wallet page by page, newest first. */
export function useWalletActivity() {
  const { authenticated } = useApi()
  return useInfiniteQuery({
    queryKey: walletKeys.orders,
    queryFn: ({ pageParam }) => WalletApi.getMyOrders(pageParam),
    initialPageParam: 0,
    getNextPageParam: (last, pages) =>
      (last.item_orders?.length ?? 0) >= FULL_PAGE ? pages.length : undefined,
    enabled: authenticated,
    staleTime: 30_000,
    ...FEED_QUERY_OPTIONS,
  })
}

type AddressesAnswer = Awaited<ReturnType<typeof getMyAddresses>>

function addressesIn({ player_addresses, addresses }: AddressesAnswer): PlayerAddress[] {
  return player_addresses ?? addresses ?? []
}

export function useMyAddresses() {
  return useAccountQuery({
    queryKey: addressKeys.mine,
    queryFn: getMyAddresses,
    select: addressesIn,
    staleTime: 300_000,
  })
}
