import {
  acceptH2HV2,
  type CancelAnswer,
  cancelOrderV2,
  declineH2HV2,
  getH2HRequestedV2,
  getH2HSentV2,
  type Id,
  type MarketType,
} from '@quorvex/api'
import { narrateOrders, patchEntry } from '@quorvex/exchange/books'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { type MutationMeta, type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useSendOrder } from '../sending/useSendOrder'

type Challenge = { order_id: Id; market_type?: MarketType }

export function useAcceptH2H(meta?: MutationMeta) {
  const queryClient = useQueryClient()
  return useSendOrder({
    marketType: ({ market_type = 'FOR_MONEY' }: Challenge) => market_type,
    send: ({ order_id }) => acceptH2HV2(order_id),
    sought: ({ order_id }) => ({ kind: 'acceptance', orderId: order_id }),
    onPlaced: (answer, { market_type }) => writeChallengeAnswer(queryClient, answer, market_type),
    itemOf: ({ order_id }) => order_id,
    meta: { ...meta, changes: 'challenge' },
  })
}

export function useDeclineH2H(meta?: MutationMeta) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: ({ order_id }: Challenge) =>
      sendOrFind<CancelAnswer>(
        () => declineH2HV2(order_id),
        async () => (isPendingIn(await getH2HRequestedV2(), order_id) ? undefined : {}),
      ),
    itemOf: ({ order_id }) => order_id,
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id]),
    onSettled: (_answer, _error, _challenge, release) => release?.(),
    onSuccess: (answer, { market_type }) => writeChallengeAnswer(queryClient, answer, market_type),
    meta: { ...meta, changes: 'challenge' },
  })
}

/** Takes back a challenge that nobody has answered. */
export function useWithdrawH2H() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: ({ order_id }: Challenge) =>
      sendOrFind<CancelAnswer>(
        () => cancelOrderV2({ order_id }),
        async () => (isPendingIn(await getH2HSentV2(), order_id) ? undefined : {}),
      ),
    itemOf: ({ order_id }) => order_id,
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id]),
    onSettled: (_answer, _error, _challenge, release) => release?.(),
    onSuccess: (answer, { market_type }) => writeChallengeAnswer(queryClient, answer, market_type),
    meta: {
      changes: 'challenge',
      success: 'Challenge withdrawn.',
      errorTitle: "Couldn't withdraw that challenge",
    },
  })
}

type Challenges = Awaited<ReturnType<typeof getH2HSentV2>>

function isPendingIn({ h2h_challenges = [] }: Challenges, orderId: Id): boolean {
  return h2h_challenges.some(
    ({ order_id, status }) => String(order_id) === String(orderId) && status === 'pending',
  )
}

function writeChallengeAnswer(
  queryClient: QueryClient,
  { portfolio_entry: entry = null, order_context_hash }: CancelAnswer,
  unit: MarketType | undefined,
) {
  const hash = entry?.order_context_hash ?? order_context_hash
  if (hash) patchEntry(queryClient, hash, entry, unit)
}
