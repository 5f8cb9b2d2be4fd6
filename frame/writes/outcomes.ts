import { UnansweredError } from '@quorvex/api'

export { KeptBack, NothingDone, UnheardAnswer } from '@quorvex/frame/queries'

/** Whether a write that failed may be done all the same: any answer of the service tells that it isn't. */
export function mayBeDone(failure: unknown): failure is UnansweredError {
  return failure instanceof UnansweredError
}

/** An accepted call has been done, whatever its answer. */
export function telling<Answer>(answer: Answer): Answer {
  return answer
}
