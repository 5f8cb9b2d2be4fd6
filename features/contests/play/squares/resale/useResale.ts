import type { Square, SquaresOffer } from '@quorvex/api'
import {
  useAcceptSquaresOffer,
  useCancelSquaresOffer,
  usePostSquaresOffer,
} from '@quorvex/exchange/engagements'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { type Board, idOf } from '../board'

export type Resale = ReturnType<typeof useResale>

export type OfferCallbacks = { onSuccess?: () => void; onError?: (failure: Error) => void }

/** Posts, accepts and cancels offers. On the whole board, only one request of each kind is sent at a time. */
export function useResale({ id: board_id, key }: Board) {
  const post = usePostSquaresOffer(key)
  const accept = useAcceptSquaresOffer(key)
  const cancel = useCancelSquaresOffer(key)
  return {
    /**
     * Whether an offer is being posted or accepted. Until that is done, the sheet stays open to show the
     * result.
     */
    isTrading: post.isPending || accept.isPending,
    isPosting: post.isPending,
    /** The offer that is being posted. */
    posting: post.chosen,
    /** The last offer, if posting it failed. */
    refused: post.error ? post.variables : undefined,
    isAccepting: accept.isPending,
    isCancelling: cancel.isPending,
    errors: [accept.error, cancel.error].flatMap(error => error ?? []),
    ask: (square: Square, amount: number, after: OfferCallbacks) =>
      post.mutate({ board_id, square_v2_id: idOf(square), offer_type: 'ask', amount }, after),
    bid: (square: Square, amount: number, approval: PaymentApproval, after: OfferCallbacks) =>
      post.mutate(
        { ...approval, board_id, square_v2_id: idOf(square), offer_type: 'bid', amount },
        after,
      ),
    buy: (
      { squares_offer_v2_id: offer_id, amount }: SquaresOffer,
      approval: PaymentApproval,
      after?: OfferCallbacks,
    ) => accept.mutate({ board_id, offer_id, payment: { ...approval, amount } }, after),
    sell: ({ squares_offer_v2_id: offer_id }: SquaresOffer, after?: OfferCallbacks) =>
      accept.mutate({ board_id, offer_id, payment: 'nothing' }, after),
    cancel: ({ squares_offer_v2_id }: SquaresOffer) => cancel.mutate(squares_offer_v2_id),
  }
}
