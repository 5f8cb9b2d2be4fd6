import { watchPlace } from '@quorvex/frame'
import { onPartGone } from '@quorvex/platform/partGone'
import { updates } from '@quorvex/platform/updates'
import { toast } from '@quorvex/ui'
import { useEffect } from 'react'

const STAYS_MS = 12_000

/**
 * After a newer build, what wasn't opened before can't come any more. When is for the player to say: a fresh
 * start loses what they have typed.
 */
export function useNewerApp() {
  useEffect(() => {
    let toldAt = Number.NEGATIVE_INFINITY
    return onPartGone(() => {
      if (Date.now() - toldAt < STAYS_MS) return
      toldAt = Date.now()
      toast.info('A new version is ready. Restarting clears what you’ve typed.', {
        action: {
          label: 'Restart now',
          onPress: () => void updates.reload(watchPlace()).catch(() => undefined),
        },
        durationMs: STAYS_MS,
      })
    })
  }, [])
}
