import { UnansweredError } from '@quorvex/api'
import { walletKeys } from '@quorvex/frame/player'
import {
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
}

/**
 * A write about a contest. It stays pending until the contests on the screen have been read anew, so
 * nobody taps again on what their last tap has changed.
 */
export function useContestWrite<Request, Answer>(write: ContestWrite<Request, Answer>) {
  const { send, payment, bringIn, meta } = write
  const queryClient = useQueryClient()
  const readContests = () => queryClient.invalidateQueries({ queryKey: engagementKeys.all })
  return useMutation({
    mutationFn: (request: Request) => send(request),
    onMutate: request => {
      if (!payment) return undefined
      const { pot, amount } = payment(request)
      return payFrom(queryClient, pot, amount)
    },
    onError: async (error, _request, giveBack) => {
      if (!(error instanceof UnansweredError)) return giveBack?.()
      // It may have gone through: the next reads tell, of the money too.
      const readBalance = queryClient.invalidateQueries({ queryKey: walletKeys.balance })
      await Promise.all([readContests(), readBalance])
    },
    onSuccess: (answer, request) => {
      bringIn?.(queryClient, answer, request)
      return readContests()
    },
    meta,
  })
}
