import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'
import { toast } from '@quorvex/wallet/kit'

type Submission<Answer> = {
  write: () => Promise<Answer>
  success?: string
  /** For a refusal without words. */
  fallback: string
  /** What the form does next, if the player is still there. */
  onDone?: (answer: Answer) => void
}

/** Each generation of the wallet says in words of its own how it went. */
export type SubmitWords = Partial<Pick<Submission<unknown>, 'success' | 'fallback'>>

/** Sends what a form holds. A refusal stays with the form, which keeps what was typed. */
export function useSubmit(shownIn = 'at your payment methods') {
  const { isPending, error, variables, mutate } = useWrite({
    mutationFn: ({ write }: Submission<unknown>) => write(),
    shownIn,
    onSuccess: (_answer, { success }) => {
      if (success) toast.success(success)
    },
    // Nothing remembers what a form held, such as a card, once it has gone.
    gcTime: 0,
    meta: { silent: true },
  })
  return {
    loading: isPending,
    error: error ? errorMessage(error, variables?.fallback) : undefined,
    submit: <Answer>({ onDone, ...submission }: Submission<Answer>) =>
      mutate(submission as Submission<unknown>, {
        onSuccess: answer => onDone?.(answer as Answer),
      }),
  }
}
