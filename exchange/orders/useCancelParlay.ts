import { cancelParlayV2, type Id, type ParlayAnswer } from '@quorvex/api'
import { patchEntry } from '@quorvex/exchange/books'
import { walletKeys } from '@quorvex/frame/player'
import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query'

/** Takes an offer back; what nobody has taken of it returns to the player. */
export function useCancelParlay() {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: (parlay_id: Id) => cancelParlayV2(parlay_id),
    onSuccess: answer => bringInParlay(queryClient, answer),
  })
}

/** Brings the answer to the player's own action into the books, and has story and balance read anew. */
export function bringInParlay(
  queryClient: QueryClient,
  { parlay, portfolio_entry = null }: ParlayAnswer,
) {
  if (!parlay) return
  const { parlay_id, market_type } = parlay
  patchEntry(queryClient, `parlay:${parlay_id}`, portfolio_entry, market_type)
  for (const queryKey of [walletKeys.balance, ['parlayActivity', String(parlay_id)]]) {
    void queryClient.invalidateQueries({ queryKey })
  }
}
