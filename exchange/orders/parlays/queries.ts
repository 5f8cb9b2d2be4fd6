import {
  type ActOnParlayRequest,
  cancelParlayV2,
  getOpenParlaysV2,
  getParlayActivityV2,
  type Id,
  type MarketType,
  makeParlayV2,
  type ParlayAnswer,
  type ParlayOffer,
  takeParlayV2,
} from '@quorvex/api'
import { narrateOutcome } from '@quorvex/exchange/books'
import type { Pass } from '@quorvex/exchange/gate'
import { parlayHash } from '@quorvex/exchange/outcomes'
import { bringInAll } from '@quorvex/frame/freshness'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useSendOrder } from '../sending/useSendOrder'
import { writeAnswers } from '../sending/writeAnswers'

const OFFERS_KEY = ['openParlays'] as const

type OffersWanted = { limit?: number; market_type?: MarketType }

/** What other players offer, to be taken or housed. */
export function useOpenParlays(wanted: OffersWanted = {}) {
  return useAccountQuery({
    queryKey: [...OFFERS_KEY, wanted.limit ?? null, wanted.market_type ?? null],
    queryFn: async () => (await getOpenParlaysV2(wanted)).offers ?? [],
    staleTime: 15_000,
  })
}

/** Everything that happened to one of the player's parlays. */
export function useParlayActivity(parlayId: string) {
  return useAccountQuery({
    queryKey: ['parlayActivity', parlayId],
    queryFn: () => getParlayActivityV2(parlayId),
    enabled: parlayId !== '',
    ...RECORD_QUERY_OPTIONS,
  })
}

type ParlayStake = Pick<ActOnParlayRequest, 'parlay_id' | 'amount'> & {
  /** As the offer names it: "make" houses the parlay, anything else backs it. */
  action?: string
  pass: Pass
}

/** Risks an amount on the side that an offer leaves. */
export function useActOnParlay() {
  const queryClient = useQueryClient()
  return useSendOrder({
    // A stake doesn't name its book: for all of them the location is checked.
    marketType: () => 'FOR_MONEY',
    paysAgain: () => 'parlayStake',
    send: ({ action, parlay_id, amount }: ParlayStake, location) => {
      const send = action === 'make' ? makeParlayV2 : takeParlayV2
      return send({ parlay_id, amount, region: '', location })
    },
    narrate: ({ parlay_id }) => narrateOutcome(parlayHash(parlay_id)),
    onPlaced: (answer, { parlay_id }) => {
      hideOffer(queryClient, parlay_id)
      writeParlayAnswer(queryClient, answer)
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

/** What is left of an offer is offered again once that has been read. */
function hideOffer(queryClient: QueryClient, taken: Id) {
  bringInAll<ParlayOffer[]>(queryClient, OFFERS_KEY, offers =>
    offers.filter(({ parlay_id }) => String(parlay_id) !== String(taken)),
  )
}

/** Takes an offer back; what nobody has taken of it returns to the player. */
export function useCancelParlay() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async (parlay_id: Id) => (await cancelParlayV2(parlay_id)) ?? {},
    itemOf: parlay_id => parlay_id,
    onSuccess: answer => writeParlayAnswer(queryClient, answer),
    meta: { changes: 'parlay' },
  })
}

export function writeParlayAnswer(
  queryClient: QueryClient,
  { parlay, portfolio_entry = null }: ParlayAnswer,
) {
  const answer = parlay && {
    order_context_hash: parlayHash(parlay.parlay_id),
    portfolio_entry,
  }
  writeAnswers(queryClient, answer ? [answer] : [], parlay?.market_type)
}
