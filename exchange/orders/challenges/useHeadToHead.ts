import {
  acceptH2HV2,
  type CancelAnswer,
  type ChallengeList,
  cancelOrderV2,
  declineH2HV2,
  getH2HRequestedV2,
  type Id,
  type MarketType,
} from '@quorvex/api'
import { narrateOrders, patchEntry, readBooks } from '@quorvex/exchange/books'
import { sendOrFind, useWrite } from '@quorvex/frame/writes'
import { type MutationMeta, type QueryClient, useQueryClient } from '@tanstack/react-query'
import { endOfOrder } from '../cancelling/endOfOrder'
import { useSendOrder } from '../sending/useSendOrder'
import { ACCEPTANCE, betsFrom } from './acceptance'

type Challenge = { order_id: Id; marketType?: MarketType }

type Answering = {
  meta?: MutationMeta
  /** The books take the answer in at once; otherwise they show it when they have been read anew. */
  patchesBooks?: boolean
}

export function useAcceptH2H({ meta, patchesBooks = true }: Answering = {}) {
  const queryClient = useQueryClient()
  return useSendOrder({
    kind: ACCEPTANCE,
    marketType: ({ marketType = 'FOR_MONEY' }: Challenge) => marketType,
    send: ({ order_id }) => acceptH2HV2(order_id),
    trailOf: ({ order_id: orderId }) => ({ orderId }),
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
    mutationFn: ({ order_id }: Challenge) =>
      sendOrFind<CancelAnswer>(
        async () => (await declineH2HV2(order_id)) ?? {},
        async () => {
          if (isPendingIn(await getH2HRequestedV2(), order_id)) return undefined
          if (betsFrom(order_id, await readBooks()).length === 0) return {}
          throw new Error('You have accepted this challenge.')
        },
      ),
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
    mutationFn: ({ order_id }: Challenge) =>
      sendOrFind<CancelAnswer>(
        async () => (await cancelOrderV2({ order_id })) ?? {},
        async () => {
          const end = await endOfOrder(order_id)
          if (end === 'filled') throw new Error('It was accepted before you took it back.')
          return end === 'cancelled' ? {} : undefined
        },
      ),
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

function isPendingIn({ h2h_challenges = [] }: ChallengeList, orderId: Id): boolean {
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
