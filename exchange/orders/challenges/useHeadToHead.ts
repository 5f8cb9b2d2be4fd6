import {
  acceptH2HV2,
  type CancelAnswer,
  cancelOrderV2,
  declineH2HV2,
  type Id,
  type MarketType,
} from '@quorvex/api'
import { narrateOrders, patchEntry } from '@quorvex/exchange/books'
import { useWrite } from '@quorvex/frame/writes'
import { type MutationMeta, type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useSendOrder } from '../sending/useSendOrder'

type Challenge = { order_id: Id; marketType?: MarketType }

type Answering = {
  meta?: MutationMeta
  /** The books take the answer in at once; otherwise they show it when they have been read anew. */
  patchesBooks?: boolean
}

export function useAcceptH2H({ meta, patchesBooks = true }: Answering = {}) {
  const queryClient = useQueryClient()
  return useSendOrder({
    marketType: ({ marketType = 'FOR_MONEY' }: Challenge) => marketType,
    send: ({ order_id }) => acceptH2HV2(order_id),
    narrate: ({ order_id }) => narrateOrders(queryClient, [order_id]),
    onPlaced: (answer, { marketType }) =>
      patchesBooks && writeChallengeAnswer(queryClient, answer, marketType),
    itemOf: ({ order_id }) => order_id,
    meta: { ...meta, changes: 'challenge' },
  })
}

export function useDeclineH2H({ meta, patchesBooks = true }: Answering = {}) {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async ({ order_id }: Challenge) => (await declineH2HV2(order_id)) ?? {},
    shownIn: 'at your challenges',
    itemOf: ({ order_id }) => order_id,
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id]),
    onSettled: (_answer, _error, _challenge, release) => release?.(),
    onSuccess: (answer, { marketType }) =>
      patchesBooks && writeChallengeAnswer(queryClient, answer, marketType),
    meta: { ...meta, changes: 'challenge' },
  })
}

/** Takes back a challenge that nobody has answered. */
export function useWithdrawH2H() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async ({ order_id }: Challenge) => (await cancelOrderV2({ order_id })) ?? {},
    itemOf: ({ order_id }) => order_id,
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id]),
    onSettled: (_answer, _error, _challenge, release) => release?.(),
    onSuccess: (answer, { marketType }) => writeChallengeAnswer(queryClient, answer, marketType),
    meta: {
      changes: 'challenge',
      success: 'Challenge withdrawn.',
      errorTitle: "Couldn't withdraw that challenge",
    },
  })
}

function writeChallengeAnswer(
  queryClient: QueryClient,
  { portfolio_entry: entry = null, order_context_hash }: CancelAnswer,
  unit: MarketType | undefined,
) {
  const hash = entry?.order_context_hash ?? order_context_hash
  if (hash) patchEntry(queryClient, hash, entry, unit)
}
