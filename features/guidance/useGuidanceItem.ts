import { useMe } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { useEffect } from 'react'
import { eligibility } from './eligibility'
import type { GuidanceItem } from './items'
import { useGuidanceState, useGuidanceWriter } from './queries'
import { useEvidence } from './useEvidence'

/** The tips that were shown since the app started, on any screen. */
const shownThisSession = new Set<string>()
let newPrimersThisSession = 0

/** Returns whether each tip may be shown now. Doesn't count it as shown. */
export function useGuidanceEligibleAll(items: GuidanceItem[]): boolean[] {
  const { authenticated } = useApi()
  const { data: me } = useMe()
  const { data } = useGuidanceState()
  const { evidence, graduated, ready } = useEvidence()
  const { items: history = {}, intent } = data?.guidance ?? {}
  return items.map(
    item =>
      ready &&
      eligibility({
        item,
        authenticated,
        evidence,
        graduated,
        items: history,
        intent,
        accountCreatedAt: me?.create_datetime,
        shownThisSession,
        newPrimersThisSession,
      }) === 'eligible',
  )
}

/** For a tip on the screen: counts each time it's shown, and lets the player dismiss it for good. */
export function useGuidanceItem(item: GuidanceItem) {
  const [visible = false] = useGuidanceEligibleAll([item])
  const { data } = useGuidanceState()
  const { markSeen, markDismissed } = useGuidanceWriter()
  const { id, version } = item
  const seen = data?.guidance.items?.[id]?.seen ?? 0

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once each time the tip is shown
  useEffect(() => {
    if (!visible || shownThisSession.has(id)) return
    shownThisSession.add(id)
    newPrimersThisSession += 1
    markSeen(id, version, seen + 1)
  }, [visible, id])

  return { visible, dismiss: () => markDismissed(id, version, seen + 1) }
}
