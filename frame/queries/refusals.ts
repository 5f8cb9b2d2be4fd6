import { isVerdict, RefusedError } from '@quorvex/api'

/**
 * Puts a refusal into our own words, which tell the player what is wrong with what they typed. Whatever else
 * failed stays as it is.
 */
export function refusedAs(words: string) {
  return (failure: unknown): never => {
    throw isVerdict(failure) ? new RefusedError(words) : failure
  }
}
