import { onPartGone } from '@quorvex/platform/partGone'
import { updates } from '@quorvex/platform/updates'
import { toast } from '@quorvex/ui'
import { useEffect } from 'react'

const STAYS_MS = 12_000

/** When is for the player to say: a fresh start loses what they have typed. */
export function offerRestart(why = '') {
  toast.info(`${why}Restarting clears what you’ve typed.`, {
    action: {
      label: 'Restart now',
      onPress: () => void updates.reload().catch(() => undefined),
    },
    durationMs: STAYS_MS,
  })
}

/** After a newer build, what wasn't opened before can't come any more. */
export function useNewerApp() {
  useEffect(() => {
    let toldAt = Number.NEGATIVE_INFINITY
    return onPartGone(() => {
      if (Date.now() - toldAt < STAYS_MS) return
      toldAt = Date.now()
      offerRestart('A new version is ready. ')
    })
  }, [])
}
