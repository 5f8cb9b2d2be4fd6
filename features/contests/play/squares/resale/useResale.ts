import type { SquaresOffer, SquaresOfferRequest } from '@quorvex/api'
import {
  useAcceptSquaresOffer,
  useCancelSquaresOffer,
  usePostSquaresOffer,
} from '@quorvex/exchange/engagements'
import { whatPays } from '@quorvex/frame/player'
import type { Board } from '../board'

export type Resale = ReturnType<typeof useResale>

type After = { onSuccess?: () => void; onError?: (failure: Error) => void }

/** Making, taking and cancelling offers: one of a kind at a time on the whole board. */
export function useResale({ id: board_id, key, marketType }: Board) {
  const post = usePostSquaresOffer(key)
  const accept = useAcceptSquaresOffer(key)
  const cancel = useCancelSquaresOffer(key)
  // The call names no balance: the service takes the first that can pay.
  const paidFrom = whatPays(marketType)
  return {
    isPosting: post.isPending,
    /** The offer that is on its way. */
    posting: post.chosen,
    /** The one that was refused last. */
    refused: post.error ? post.variables : undefined,
    isAccepting: accept.isPending,
    isCancelling: cancel.isPending,
    errors: [accept.error, cancel.error].flatMap(error => error ?? []),
    post: (offer: Omit<SquaresOfferRequest, 'board_id'>, after: After) =>
      post.mutate({ board_id, ...offer }, after),
    /** Only who buys pays. */
    buy: ({ squares_offer_v2_id: offer_id, amount }: SquaresOffer, after?: After) =>
      accept.mutate({ board_id, offer_id, amount, paidFrom }, after),
    sell: ({ squares_offer_v2_id: offer_id }: SquaresOffer, after?: After) =>
      accept.mutate({ board_id, offer_id, paidFrom }, after),
    cancel: ({ squares_offer_v2_id }: SquaresOffer) => cancel.mutate(squares_offer_v2_id),
  }
}
