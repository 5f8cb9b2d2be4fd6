import { useEffect, useState } from 'react'

const RESEND_COOLDOWN_S = 30

/** The seconds that a player waits before asking for another code. */
export function useResendCooldown(seconds = RESEND_COOLDOWN_S) {
  const [remaining, setRemaining] = useState(0)

  useEffect(() => {
    if (remaining === 0) return
    const tick = setTimeout(() => setRemaining(remaining - 1), 1_000)
    return () => clearTimeout(tick)
  }, [remaining])

  return { remaining, canResend: remaining === 0, start: () => setRemaining(seconds) }
}
