import { type SellOrderRequest, sellOrderV2 } from '@quorvex/api'
import type { Pass } from '@quorvex/exchange/gate'
import { useQueryClient } from '@tanstack/react-query'
import { expiryOf } from '../expiry/expiry'
import { checkPlaced } from '../sending/checkPlaced'
import { useSendOrder } from '../sending/useSendOrder'
import { writeAnswers } from '../sending/writeAnswers'

export type Sale = SellOrderRequest & { pass: Pass }

/** Sells a held position, or a part of it. */
export function useSellOrder() {
  const queryClient = useQueryClient()
  return useSendOrder({
    marketType: ({ market_type = 'FOR_MONEY' }: Sale) => market_type,
    paysAgain: () => 'sale',
    send: async ({ pass: _pass, ...sale }, location) =>
      checkPlaced(await sellOrderV2({ ...sale, expire_time: expiryOf(sale), location })),
    onPlaced: (answer, { market_type }) => writeAnswers(queryClient, [answer], market_type),
    meta: { changes: 'order', errorTitle: "Sale didn't go through" },
  })
}
