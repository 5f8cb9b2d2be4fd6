import { RefusedError, TooManyTriesError } from '@quorvex/api'

/**
 * Puts a refusal, or only one of this `status`, into our own words, which tell the player what is wrong with
 * what they typed. That they tried too often, that the service failed or that nobody answered is something
 * else, and stays as it is.
 */
export function refusedAs(words: string, status?: number) {
  return (failure: unknown): never => {
    const isRefused = failure instanceof RefusedError && !(failure instanceof TooManyTriesError)
    const isMeant = isRefused && (status === undefined || failure.status === status)
    throw isMeant ? new RefusedError(words) : failure
  }
}
