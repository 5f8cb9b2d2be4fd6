import { UnansweredError } from '@quorvex/api'

export { KeptBack, UnheardAnswer } from '@quorvex/frame/queries'

/** Whether a write that failed may be done all the same: any answer of the service is its no. */
export function mayBeDone(failure: unknown): failure is UnansweredError {
  return failure instanceof UnansweredError
}
