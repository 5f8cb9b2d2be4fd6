import type { Square, SquaresOffer } from '@quorvex/api'
import {
  useAcceptSquaresOffer,
  useCancelSquaresOffer,
  usePostSquaresOffer,
} from '@quorvex/exchange/engagements'
import type { Pass } from '@quorvex/exchange/gate'
import { type Board, idOf } from '../board'

export type Resale = ReturnType<typeof useResale>

export type After = { onSuccess?: () => void; onError?: (failure: Error) => void }

/** Making, taking and cancelling offers: one of a kind at a time on the whole board. */
export function useResale({ id: board_id, key }: Board) {
  const post = usePostSquaresOffer(key)
  const accept = useAcceptSquaresOffer(key)
  const cancel = useCancelSquaresOffer(key)
  return {
    /** Something is on its way that a closed sheet can't tell of. */
    isTrading: post.isPending || accept.isPending,
    isPosting: post.isPending,
    /** The offer that is on its way. */
    posting: post.chosen,
    /** The one that was refused last. */
    refused: post.error ? post.variables : undefined,
    isAccepting: accept.isPending,
    isCancelling: cancel.isPending,
    errors: [accept.error, cancel.error].flatMap(error => error ?? []),
    ask: (square: Square, amount: number, after: After) =>
      post.mutate({ board_id, square_v2_id: idOf(square), offer_type: 'ask', amount }, after),
    bid: (square: Square, amount: number, pass: Pass, after: After) =>
      post.mutate(
        { ...pass, board_id, square_v2_id: idOf(square), offer_type: 'bid', amount },
        after,
      ),
    buy: ({ squares_offer_v2_id: offer_id, amount }: SquaresOffer, pass: Pass, after?: After) =>
      accept.mutate({ board_id, offer_id, payment: { ...pass, amount } }, after),
    sell: ({ squares_offer_v2_id: offer_id }: SquaresOffer, after?: After) =>
      accept.mutate({ board_id, offer_id, payment: 'nothing' }, after),
    cancel: ({ squares_offer_v2_id }: SquaresOffer) => cancel.mutate(squares_offer_v2_id),
  }
}
