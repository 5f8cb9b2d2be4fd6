import { useMe } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useEffect } from 'react'
import { eligibility } from './eligibility'
import type { GuidanceItem } from './items'
import { useGuidanceState, useGuidanceWriter } from './queries'
import { useEvidence } from './useEvidence'

/** The tips of this run of the app, whichever screens showed them. */
const shownThisSession = new Set<string>()
let newPrimersThisSession = 0

/** Whether each tip may show now. Asking counts no impression. */
export function useGuidanceEligibleAll(items: GuidanceItem[]): boolean[] {
  const { authenticated } = useApi()
  const { data: me } = useMe()
  const { data } = useGuidanceState()
  const { evidence, graduated, ready } = useEvidence()
  const { items: before = {}, intent } = data?.guidance ?? {}
  return items.map(
    item =>
      ready &&
      eligibility({
        item,
        authenticated,
        evidence,
        graduated,
        items: before,
        intent,
        accountCreatedAt: me?.create_datetime,
        shownThisSession,
        newPrimersThisSession,
      }) === 'eligible',
  )
}

/** One tip on the screen: counts its showing, and ends it for good when the player waves it away. */
export function useGuidanceItem(item: GuidanceItem) {
  const [visible = false] = useGuidanceEligibleAll([item])
  const { data } = useGuidanceState()
  const { markSeen, markDismissed } = useGuidanceWriter()
  const { id, version } = item
  const seen = data?.guidance.items?.[id]?.seen ?? 0

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each showing, whatever changes meanwhile
  useEffect(() => {
    if (!visible || shownThisSession.has(id)) return
    shownThisSession.add(id)
    newPrimersThisSession += 1
    markSeen(id, version, seen + 1)
  }, [visible, id])

  return { visible, dismiss: () => markDismissed(id, version, seen + 1) }
}
