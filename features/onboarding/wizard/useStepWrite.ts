import type { Change } from '@quorvex/frame/freshness'
import { useWrite } from '@quorvex/frame/writes'

/**
 * Sends what a step asks for. It belongs to the step: whoever has left that by the time of the answer isn't led
 * on, and hears of a refusal in a toast.
 */
export function useStepWrite<Typed>(
  send: (typed: Typed) => Promise<void>,
  changes: Change = 'profile',
) {
  return useWrite({ mutationFn: send, itemOf: () => 'wizard', meta: { changes, silent: 'here' } })
}
