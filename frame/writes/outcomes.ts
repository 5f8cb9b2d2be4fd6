import { ApiError, RefusedError, UnansweredError } from '@quorvex/api'

export { KeptBack, NothingDone, UnheardAnswer } from '@quorvex/frame/queries'

/**
 * Whether a write that failed may be done all the same. Only the service's own no tells that it isn't;
 * failures of ours come before anything is sent.
 */
export function mayBeDone(failure: unknown): failure is ApiError {
  return failure instanceof ApiError && !(failure instanceof RefusedError)
}

/** An empty answer doesn't say that anything was done: it counts as lost. */
export function telling<Answer>(answer: Answer): Answer {
  const isEmpty = typeof answer === 'object' && Object.keys(answer ?? {}).length === 0
  if (answer === undefined || isEmpty) throw new UnansweredError('Empty answer')
  return answer
}
