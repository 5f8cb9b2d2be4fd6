import { RefusedError } from '@quorvex/api'

const SIGNED_OUT = 401

/**
 * Puts a refusal into our own words, which tell the player what is wrong with what they typed. That their
 * session has ended or that nobody answered is something else, and stays as it is.
 */
export function refusedAs(words: string) {
  return (failure: unknown): never => {
    throw failure instanceof RefusedError && failure.status !== SIGNED_OUT
      ? new RefusedError(words)
      : failure
  }
}
