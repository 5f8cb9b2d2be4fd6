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
export function useGuidanceEligibleAll(items: (GuidanceItem | undefined)[]): boolean[] {
  const { authenticated } = useApi()
  const { data: me } = useMe()
  const { data } = useGuidanceState()
  const { evidence, graduated, ready } = useEvidence()
  const { items: before = {}, intent } = data?.guidance ?? {}
  return items.map(
    item =>
      item !== undefined &&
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

function useGuidanceEligible(item: GuidanceItem | undefined): boolean {
  return useGuidanceEligibleAll([item])[0] ?? false
}

/** One tip on the screen: counts its showing, and ends it for good when the player waves it away. */
export function useGuidanceItem(item: GuidanceItem | undefined) {
  const visible = useGuidanceEligible(item)
  const { data } = useGuidanceState()
  const { markSeen, markDismissed } = useGuidanceWriter()
  const id = item?.id
  const seen = (id !== undefined && data?.guidance.items?.[id]?.seen) || 0

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each showing, whatever changes meanwhile
  useEffect(() => {
    if (!visible || !item || shownThisSession.has(item.id)) return
    shownThisSession.add(item.id)
    newPrimersThisSession += 1
    markSeen(item.id, item.version, seen + 1)
  }, [visible, id])

  const dismiss = () => {
    if (item) markDismissed(item.id, item.version, seen + 1)
  }
  return { visible, item, dismiss }
}
