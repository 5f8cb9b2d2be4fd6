import { useTimeLeft } from '@quorvex/ui'
import { useState } from 'react'

const RESEND_COOLDOWN_MS = 30_000

/** Counts down the seconds until the player may request another code. */
export function useResendCooldown() {
  const [endsAt, setEndsAt] = useState(0)
  const remaining = useTimeLeft(endsAt, 1_000)
  return {
    remaining,
    canResend: remaining === 0,
    start: () => setEndsAt(Date.now() + RESEND_COOLDOWN_MS),
  }
}
