import type { CurrentPlayer } from '@quorvex/api'
import { isHeld, type PortfolioBook, usePortfolioV2 } from '@quorvex/exchange/books'
import { useMe, useSuggestions } from '@quorvex/frame/player'
import { useEffect } from 'react'
import type { Evidence, EvidenceKey } from './evidence'
import { useGuidanceState, useGuidanceWriter } from './queries'

/**
 * What the player has done: as stored by the service, and as seen in the player's own data. Saves
 * what the service doesn't have yet.
 */
export function useEvidence() {
  const { data, isLoaded } = useGuidanceState()
  const { data: book } = usePortfolioV2()
  const { data: me } = useMe()
  const { data: network } = useSuggestions(1)
  const { recordEvidence } = useGuidanceWriter()

  const recorded = data?.guidance.evidence
  const graduated = Boolean(data?.guidance.graduatedAt)
  const observed = graduated ? {} : deriveEvidence(book, me, network?.has_network === true)

  const unrecorded = isLoaded ? trueKeys(observed).filter(key => !recorded?.[key]) : []
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when there is other evidence to record
  useEffect(() => recordEvidence(unrecorded), [unrecorded.join(' ')])

  const evidence: Evidence = { ...observed }
  for (const key of Object.keys(recorded ?? {})) evidence[key as EvidenceKey] = true
  return { evidence, graduated, ready: isLoaded }
}

/** For screens that notice that the player has done something. */
export function useRecordEvidence() {
  return useGuidanceWriter().recordEvidence
}

/** Derives evidence from the player's portfolio, profile and follows. */
function deriveEvidence(
  book: PortfolioBook | undefined,
  me: CurrentPlayer | undefined,
  followsSomeone: boolean,
): Evidence {
  const entries = Object.values(book ?? {})
  const resting = entries.some(
    ({ resting_buy_orders, resting_sell_orders }) =>
      Boolean(resting_buy_orders?.length) || Boolean(resting_sell_orders?.length),
  )
  const filled = entries.some(entry => isHeld(entry) || Boolean(entry.closed_buy_orders?.length))
  return {
    'order.placed': resting || filled,
    'order.resting': resting,
    'order.filled': filled,
    vouched: String(me?.vouched_status) === 'verified',
    'profile.complete': Boolean(me?.first_name && me.username),
    'follow.any': followsSomeone,
  }
}

const trueKeys = (evidence: Evidence) =>
  (Object.keys(evidence) as EvidenceKey[]).filter(key => evidence[key])
