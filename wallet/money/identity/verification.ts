import {
  type CurrentPlayer,
  getVerificationStatus,
  resolveBankLink,
  type Verification,
} from '@quorvex/api'
import { patchQuery } from '@quorvex/frame/freshness'
import { meQuery, useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import { pause } from '@quorvex/platform/pause'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef } from 'react'

const STATUS_KEY = ['verification', 'status'] as const

/** Fetches the state of the identity check, or null if the service has no record of one. */
export function useVerificationStatus({ refetchInterval }: { refetchInterval?: number } = {}) {
  return useAccountQuery({
    queryKey: STATUS_KEY,
    queryFn: getVerificationStatus,
    staleTime: 15_000,
    refetchInterval,
  })
}

const POLL_INTERVAL_MS = 2_000
const TIMEOUT_MS = 45_000

/** Asks the service to verify the player by the bank account that they have linked. */
export function useResolveBankLink() {
  const abortController = useRef(new AbortController())
  useEffect(() => {
    const controller = new AbortController()
    abortController.current = controller
    return () => controller.abort()
  }, [])

  const queryClient = useQueryClient()
  const requestedAt = useRef(0)
  const {
    isPending: polling,
    mutate,
    ...resolution
  } = useWrite({
    mutationFn: () => awaitDecision(abortController.current.signal, requestedAt),
    onSuccess: decision => {
      if (!decision) return
      patchQuery<Verification>(queryClient, STATUS_KEY, () => decision, {})
      if (decision.state !== 'verified') return
      patchQuery<{ player: CurrentPlayer }>(queryClient, meQuery.queryKey, ({ player }) => ({
        player: { ...player, vouched_status: 'verified' },
      }))
    },
    meta: { changes: 'identity', errorTitle: 'Could not check the account you linked' },
  })
  const resolve = () => {
    requestedAt.current = Date.now()
    mutate()
  }
  return { ...resolution, polling, resolve }
}

/**
 * Repeats the request until the service has decided. Returns undefined if the player has left the page, which
 * aborts `signal`, or after a timeout, which starts again when the player links another bank.
 */
export async function awaitDecision(
  signal: AbortSignal,
  requestedAt: { current: number },
): Promise<Verification | undefined> {
  while (!signal.aborted) {
    const verification = await resolveBankLink()
    if (verification && (verification.state ?? 'unverified') !== 'unverified') return verification
    if (Date.now() - requestedAt.current > TIMEOUT_MS) break
    await pause(POLL_INTERVAL_MS)
  }
}
