import { errorMessage } from '@quorvex/frame/queries'
import { useWrite } from '@quorvex/frame/writes'

/** Runs the action of a step. If it fails, returns the error message. */
export function useAttempt(fallback: string) {
  const { isPending, error, mutate } = useWrite({
    mutationFn: (action: () => Promise<void>) => action(),
    // Don't keep a PIN in the mutation cache after the step has closed.
    gcTime: 0,
    meta: { silent: 'here' },
  })
  return {
    isBusy: isPending,
    error: error ? errorMessage(error, fallback) : undefined,
    attempt: (action: () => Promise<void>) => mutate(action),
  }
}
