import { onPartGone } from '@quorvex/platform/partGone'
import { updates } from '@quorvex/platform/updates'
import { toast } from '@quorvex/ui'
import { useEffect } from 'react'

const STAYS_MS = 12_000

/** Offers a restart instead of starting it, because it would clear what the player has typed. */
export function offerRestart(why = '') {
  toast.info(`${why}Restarting clears what you’ve typed.`, {
    action: {
      label: 'Restart now',
      onPress: () => void updates.reload().catch(() => undefined),
    },
    durationMs: STAYS_MS,
  })
}

/** Offers a restart when the code of a page is missing because a newer build has replaced it. */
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
