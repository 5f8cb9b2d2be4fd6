import { onBuildReplaced } from '@quorvex/platform/buildReplaced'
import { updates } from '@quorvex/platform/updates'
import { toast } from '@quorvex/ui'
import { useEffect } from 'react'

const TOAST_MS = 12_000

/** Offers a restart instead of starting it, because it would clear what the player has typed. */
export function offerRestart(reason = '') {
  toast.info(`${reason}Restarting clears what you’ve typed.`, {
    action: {
      label: 'Restart now',
      onPress: () => void updates.reload().catch(() => undefined),
    },
    durationMs: TOAST_MS,
  })
}

/** Offers a restart when the code of a page is missing because a newer build has replaced it. */
export function useOfferNewBuild() {
  useEffect(() => {
    let shownAt = Number.NEGATIVE_INFINITY
    return onBuildReplaced(() => {
      if (Date.now() - shownAt < TOAST_MS) return
      shownAt = Date.now()
      offerRestart('A new version is ready. ')
    })
  }, [])
}
