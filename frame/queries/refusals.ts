import { isVerdict, RefusedError } from '@quorvex/api'

/**
 * Returns an error handler for input that the service may refuse, such as a username that is taken. It
 * replaces the service's message with our own text and rethrows all other errors unchanged.
 */
export function refusedAs(words: string) {
  return (failure: unknown): never => {
    throw isVerdict(failure) ? new RefusedError(words) : failure
  }
}
