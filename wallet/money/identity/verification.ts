import { getVerificationStatus, resolveBankLink, type Verification } from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'
import { pause } from '@quorvex/platform/pause'
import { useEffect, useRef } from 'react'

/** Nothing while the service has no record: nobody has decided then. */
export function useVerificationStatus({ refetchInterval }: { refetchInterval?: number } = {}) {
  return useAccountQuery({
    queryKey: ['verification', 'status'],
    queryFn: getVerificationStatus,
    staleTime: 15_000,
    refetchInterval,
  })
}

type LinkOutcome = Exclude<Verification['state'], 'unverified' | undefined> | 'timeout'

const ASK_AGAIN_MS = 2_000
const LONGEST_WAIT_MS = 45_000

/** Has the service decide on the bank account that the player has linked. */
export function useResolveBankLink() {
  const screen = useRef(new AbortController())
  useEffect(() => {
    const open = new AbortController()
    screen.current = open
    return () => open.abort()
  }, [])

  const askedAt = useRef(0)
  const {
    isPending: polling,
    mutate,
    ...resolution
  } = useWrite({
    mutationFn: () => awaitDecision(screen.current.signal, askedAt),
    meta: { changes: 'identity', errorTitle: 'Could not check the account you linked' },
  })
  const resolve = () => {
    askedAt.current = Date.now()
    mutate()
  }
  return { ...resolution, polling, resolve }
}

/**
 * Asks until the service has decided. Who has left the screen waits no longer; another bank linked
 * meanwhile makes it wait anew.
 */
export async function awaitDecision(
  signal: AbortSignal,
  askedAt: { current: number },
): Promise<LinkOutcome> {
  while (!signal.aborted) {
    const state = (await resolveBankLink())?.state
    if (state && state !== 'unverified') return state
    if (Date.now() - askedAt.current > LONGEST_WAIT_MS) break
    await pause(ASK_AGAIN_MS)
  }
  return 'timeout'
}
