import { validatePlayerAttribute } from '@quorvex/api'
import { refusedAs, useDebounced } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useQuery } from '@tanstack/react-query'

const SHORTEST_VALUE = 3
const TYPING_REST_MS = 400

export const takenUsername = refusedAs('That username is already taken. Try another.')

/**
 * Checks whether a value, such as a username, is still available while the player types it. A check that
 * fails doesn't stop the player: the service refuses a taken name when it is saved.
 */
export function useAvailability(attribute: string, value: string, skip: boolean) {
  const { ready } = useApi()
  const typed = value.trim()
  const settled = useDebounced(typed, TYPING_REST_MS)
  const isLongEnough = settled.length >= SHORTEST_VALUE
  const { data, isFetching } = useQuery({
    queryKey: ['availability', attribute, settled],
    queryFn: () => validatePlayerAttribute({ attribute, attribute_value: settled }),
    enabled: ready && !skip && isLongEnough,
    staleTime: 60_000,
    retry: false,
    meta: { silent: true },
  })
  const isSettled = !skip && settled === typed && !isFetching && isLongEnough
  return {
    checking: !skip && typed.length >= SHORTEST_VALUE && (isFetching || settled !== typed),
    available: isSettled ? data?.valid === true : undefined,
    taken: isSettled && data?.valid === false,
  }
}
