import { validatePlayerAttribute } from '@quorvex/api'
import { replaceRefusal, useDebounced } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useQuery } from '@tanstack/react-query'

const MIN_VALUE_LENGTH = 3
const TYPING_DEBOUNCE_MS = 400

export const explainTakenUsername = replaceRefusal('That username is already taken. Try another.')

/**
 * Checks whether a value, such as a username, is still available while the player types it. A check that
 * fails doesn't stop the player: the service refuses a taken name when it is saved.
 */
export function useAvailability(attribute: string, value: string, skip: boolean) {
  const { ready } = useApi()
  const typed = value.trim()
  const debounced = useDebounced(typed, TYPING_DEBOUNCE_MS)
  const isLongEnough = debounced.length >= MIN_VALUE_LENGTH
  const { data, isFetching } = useQuery({
    queryKey: ['availability', attribute, debounced],
    queryFn: () => validatePlayerAttribute({ attribute, attribute_value: debounced }),
    enabled: ready && !skip && isLongEnough,
    staleTime: 60_000,
    retry: false,
    meta: { silent: true },
  })
  const isSettled = !skip && debounced === typed && !isFetching && isLongEnough
  return {
    checking: !skip && typed.length >= MIN_VALUE_LENGTH && (isFetching || debounced !== typed),
    available: isSettled ? data?.valid === true : undefined,
    taken: isSettled && data?.valid === false,
  }
}
