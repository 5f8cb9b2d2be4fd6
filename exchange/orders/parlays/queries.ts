import {
  cancelParlayV2,
  getOpenParlaysV2,
  getParlayActivityV2,
  type Id,
  type JoinParlayRequest,
  type MarketType,
  makeParlayV2,
  type ParlayOffer,
  type ParlayResponse,
  takeParlayV2,
} from '@quorvex/api'
import { narrateOutcome } from '@quorvex/exchange/books'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { parlayHash } from '@quorvex/exchange/outcomes'
import { patchQueries } from '@quorvex/frame/freshness'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { applyResponses } from '../sending/applyResponses'
import { useSendOrder } from '../sending/useSendOrder'

const OFFERS_KEY = ['openParlays'] as const

type OpenParlaysOptions = { limit?: number; market_type?: MarketType }

/** Queries the parlays that other players offer. */
export function useOpenParlays(options: OpenParlaysOptions = {}) {
  return useAccountQuery({
    queryKey: [...OFFERS_KEY, options.limit ?? null, options.market_type ?? null],
    queryFn: async () => (await getOpenParlaysV2(options)).offers ?? [],
    staleTime: 15_000,
  })
}

/** Queries one of the player's parlays with its history. */
export function useParlayActivity(parlayId: string) {
  return useAccountQuery({
    queryKey: ['parlayActivity', parlayId],
    queryFn: () => getParlayActivityV2(parlayId),
    enabled: parlayId !== '',
    ...RECORD_QUERY_OPTIONS,
  })
}

type ParlayStake = Pick<JoinParlayRequest, 'parlay_id' | 'amount'> & {
  /** Copied from the offer. "make" bets against the parlay, anything else bets on it. */
  action?: string
  approval: PaymentApproval
}

/** Accepts an offer by betting on the side that it leaves open. */
export function useActOnParlay() {
  const queryClient = useQueryClient()
  return useSendOrder({
    // The request doesn't say whether the parlay is for real money, so the location is checked each time.
    marketType: () => 'FOR_MONEY',
    paymentKind: () => 'parlayStake',
    send: ({ action, parlay_id, amount }: ParlayStake, location) => {
      const send = action === 'make' ? makeParlayV2 : takeParlayV2
      return send({ parlay_id, amount, region: '', location })
    },
    narrate: ({ parlay_id }) => narrateOutcome(parlayHash(parlay_id)),
    onPlaced: (answer, { parlay_id }) => {
      hideOffer(queryClient, parlay_id)
      applyParlayResponse(queryClient, answer)
    },
    itemOf: ({ parlay_id }) => parlay_id,
    mutationKey: useWriteKey(OFFERS_KEY),
    meta: {
      changes: 'parlay',
      success: 'Parlay filled',
      errorTitle: "Couldn't fill that parlay",
    },
  })
}

/** Removes an accepted offer from the cached lists. If a part of it is still open, the refetch restores it. */
function hideOffer(queryClient: QueryClient, acceptedId: Id) {
  patchQueries<ParlayOffer[]>(queryClient, OFFERS_KEY, offers =>
    offers.filter(({ parlay_id }) => String(parlay_id) !== String(acceptedId)),
  )
}

/** Cancels the player's own offer. The part that nobody has accepted is refunded. */
export function useCancelParlay() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async (parlay_id: Id) => (await cancelParlayV2(parlay_id)) ?? {},
    itemOf: parlay_id => parlay_id,
    onSuccess: answer => applyParlayResponse(queryClient, answer),
    meta: { changes: 'parlay' },
  })
}

export function applyParlayResponse(
  queryClient: QueryClient,
  { parlay, portfolio_entry = null }: ParlayResponse,
) {
  const entryResponse = parlay && {
    order_context_hash: parlayHash(parlay.parlay_id),
    portfolio_entry,
  }
  applyResponses(queryClient, entryResponse ? [entryResponse] : [], parlay?.market_type)
}
