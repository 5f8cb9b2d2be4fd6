import type { EngagementRecord } from '@quorvex/api'
import { useGuidanceState, useRecordEvidence } from '@quorvex/features/guidance'
import { useEffect } from 'react'
import { kindOf } from './play/kinds'

/** Whether the player has joined a contest. Buying a square or staking takes no joining. */
export function hasJoined({ my_entry, engagement_type }: EngagementRecord): boolean {
  return my_entry?.status === 'active' && !kindOf(engagement_type)?.needsNoEntry
}

/**
 * Remembers that the player has joined a contest, by what the screens show: it may have been by an
 * invitation, on another device, or by a tap whose answer was lost.
 */
export function useJoinedEvidence(shown: EngagementRecord[] = []) {
  const recordEvidence = useRecordEvidence()
  const { isLoading } = useGuidanceState()
  const isNews = !isLoading && shown.some(hasJoined)
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each change of what is shown
  useEffect(() => {
    if (isNews) recordEvidence(['contest.joined'])
  }, [isNews])
}
