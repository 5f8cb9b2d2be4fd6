import { ApiError, LONGEST_CALL_MS, UnansweredError } from '@quorvex/api'
import { mayBeDone, UnheardAnswer } from './outcomes'

/**
 * Sends a write whose answer can be found elsewhere. When that gets lost, `find` looks whether the write was
 * done: then it has succeeded. It gives undefined where it wasn't, and the player may try again.
 */
export async function sendOrFind<Answer>(
  send: () => Promise<Answer>,
  find: () => Promise<NoInfer<Answer> | undefined>,
): Promise<Answer> {
  try {
    return await send()
  } catch (failure) {
    if (!mayBeDone(failure)) throw failure
    const mayComeLate = failure instanceof UnansweredError && wasSlow(failure)
    const found = await find().catch(unread => {
      // Not of the reading: the records tell why it can't be done any more.
      throw unread instanceof ApiError ? new UnheardAnswer() : unread
    })
    if (found === undefined) throw mayComeLate ? new UnheardAnswer() : failure
    return found
  }
}

/** Given up on, and not broken off: the service may still be at it. */
function wasSlow({ leftAt = Date.now() }: ApiError): boolean {
  return Date.now() - leftAt >= LONGEST_CALL_MS
}
