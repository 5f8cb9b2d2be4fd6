import { createParlayV2, type OrderContextHash, validateParlayV2 } from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { priceInCents } from '@quorvex/exchange/money'
import { parlayLegOdds } from '@quorvex/exchange/odds'
import { useSlip } from '@quorvex/exchange/slip'
import { useApi } from '@quorvex/frame/session'
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useSendOrder } from '../sending/useSendOrder'
import { applyParlayResponse } from './queries'

/** An outcome in the slip, with the price that the player asks for it. */
export type BuilderLeg = { order_context_hash: OrderContextHash; title: string; price: number }

const EVEN_CHANCE = 0.5

/** Returns the outcomes in the slip as the legs of a parlay. */
export function useBuilderLegs(): BuilderLeg[] {
  const { selections, legPrices } = useSlip()
  return selections.map(({ order_context_hash, title, price }) => ({
    order_context_hash,
    title,
    price: legPrices[order_context_hash] || price || EVEN_CHANCE,
  }))
}

/** Asks the service whether these legs can be combined. */
export function useParlayValidation(legs: BuilderLeg[]) {
  const { ready } = useApi()
  const signature = legs
    .map(leg => `${leg.order_context_hash}@${priceInCents(leg.price)}`)
    .join(',')
  return useQuery({
    queryKey: ['parlay', 'validate', signature],
    queryFn: () => validateParlayV2(legs.map(toLegRequest)),
    enabled: ready && legs.length > 1,
    staleTime: 5_000,
    retry: false,
  })
}

/** Returns the error messages without duplicates: several legs may have the same error. */
export function flattenValidationErrors(errors: string[] | Record<string, string[]> = []) {
  if (Array.isArray(errors)) return errors.filter(Boolean)
  return [...new Set(Object.values(errors).flat())].filter(Boolean)
}

type NewParlay = { legs: BuilderLeg[]; stake: number; approval: PaymentApproval }

/** Offers a parlay to the other players, one of whom can bet against it. It is always for real money. */
export function useCreateParlay() {
  const queryClient = useQueryClient()
  return useSendOrder({
    marketType: () => 'FOR_MONEY',
    paymentKind: () => 'parlay',
    send: ({ legs, stake }: NewParlay, location) =>
      createParlayV2({
        legs: legs.map(toLegRequest),
        offer_amt: stake,
        offer_side: 'taker',
        region: '',
        location,
        market_type: 'FOR_MONEY',
      }),
    onPlaced: answer => applyParlayResponse(queryClient, answer),
    meta: { changes: 'parlay' },
  })
}

function toLegRequest({ order_context_hash, title, price }: BuilderLeg) {
  return { order_context_hash, title, odds: parlayLegOdds(price) }
}
