import {
  type ActOnParlayRequest,
  getOpenParlaysV2,
  getParlayActivityV2,
  type MarketType,
  makeParlayV2,
  takeParlayV2,
} from '@quorvex/api'
import { bringInParlay, useSendOrder } from '@quorvex/exchange/orders'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useQueryClient } from '@tanstack/react-query'

type OffersWanted = { limit?: number; market_type?: MarketType }

const OFFERS_KEY = ['openParlays']

/** What other players offer, to be taken or housed. */
export function useOpenParlays(wanted: OffersWanted = {}, isChoosing = false) {
  return useAccountQuery({
    queryKey: [...OFFERS_KEY, wanted.limit ?? null, wanted.market_type ?? null],
    queryFn: async () => (await getOpenParlaysV2(wanted)).offers ?? [],
    staleTime: 15_000,
    // No push tells what others take while the player names a stake.
    ...(isChoosing && { refetchInterval: 3_000 }),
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
}

/** Risks an amount on the side that an offer leaves. */
export function useActOnParlay() {
  const queryClient = useQueryClient()
  return useSendOrder({
    // A stake doesn't name its book: for all of them the location is checked.
    marketType: () => 'FOR_MONEY',
    send: ({ action, ...stake }: ParlayStake, location) => {
      const send = action === 'make' ? makeParlayV2 : takeParlayV2
      return send({ ...stake, region: '', location })
    },
    sought: ({ parlay_id }) => ({ kind: 'parlayStake', hash: `parlay:${parlay_id}` }),
    onPlaced: answer => bringInParlay(queryClient, answer),
    // Also after a refusal: most often somebody else was faster, and the offer is gone.
    onSettled: () => void queryClient.invalidateQueries({ queryKey: OFFERS_KEY }),
    meta: { success: 'Parlay filled', errorTitle: "Couldn't fill that parlay" },
  })
}
