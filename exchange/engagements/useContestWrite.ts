import { UnansweredError } from '@quorvex/api'
import { walletKeys } from '@quorvex/frame/player'
import {
  type MutationKey,
  type MutationMeta,
  type QueryClient,
  useMutation,
  useQueryClient,
} from '@tanstack/react-query'
import { type Pot, payFrom } from './payments'
import { engagementKeys } from './queries'

type ContestWrite<Request, Answer> = {
  send: (request: Request) => Promise<Answer>
  /** What the write costs: it leaves the balance shown at once. */
  payment?: (request: Request) => { pot: Pot; amount: number }
  /** Brings the answer into what is shown, ahead of the next read. */
  bringIn?: (queryClient: QueryClient, answer: Answer, request: Request) => void
  meta?: MutationMeta
  /** Names the write for those who show that it is under way. */
  key?: MutationKey
  /** What an answer that was lost means to the player, where that is known. */
  unheard?: string
}

/** The service may have done it or not. What the screens have read since is how things stand. */
export class UnheardAnswer extends Error {
  constructor(
    message = 'We couldn’t find out whether it went through. See how it stands before you try again.',
  ) {
    super(message)
  }
}

/**
 * A write about a contest. It stays pending until the contests on the screen have been read anew, so
 * nobody taps again on what their last tap has changed.
 */
export function useContestWrite<Request, Answer>(write: ContestWrite<Request, Answer>) {
  const { send, payment, bringIn, meta, key, unheard } = write
  const queryClient = useQueryClient()
  const readContests = () => queryClient.invalidateQueries({ queryKey: engagementKeys.all })
  const readBalance = () => queryClient.invalidateQueries({ queryKey: walletKeys.balance })
  return useMutation({
    mutationKey: key,
    mutationFn: async (request: Request) => {
      try {
        return await send(request)
      } catch (failure) {
        if (!(failure instanceof UnansweredError)) throw failure
        await Promise.all([readContests(), readBalance()])
        throw new UnheardAnswer(unheard)
      }
    },
    onMutate: request => {
      if (!payment) return undefined
      const { pot, amount } = payment(request)
      return payFrom(queryClient, pot, amount)
    },
    onError: (error, _request, giveBack) => {
      // After an unheard answer everything has been read anew, and tells whether it was paid.
      if (error instanceof UnheardAnswer) return
      giveBack?.()
      // A refusal mostly means that the contest has moved on since it was read.
      void readContests()
    },
    onSuccess: (answer, request) => {
      bringIn?.(queryClient, answer, request)
      return readContests()
    },
    meta,
  })
}
