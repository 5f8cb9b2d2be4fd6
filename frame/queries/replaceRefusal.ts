import { isInputRefused, RefusedError } from '@quorvex/api'

/**
 * Returns an error handler for input that the service may refuse, such as a username that is taken. It
 * replaces the service's message with our own text and rethrows all other errors unchanged.
 */
export function replaceRefusal(message: string) {
  return (failure: unknown): never => {
    throw isInputRefused(failure) ? new RefusedError(message) : failure
  }
}
