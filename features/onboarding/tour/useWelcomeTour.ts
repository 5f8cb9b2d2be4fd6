import { useSlipIsOpen } from '@quorvex/exchange/slip'
import { useGuidanceState, useGuidanceWriter } from '@quorvex/features/guidance'
import { useMe } from '@quorvex/frame/player'
import { isOnboardingComplete } from '@quorvex/frame/profileRules'
import { useApi } from '@quorvex/frame/session'
import { storage } from '@quorvex/platform/storage'
import { useNativeOverlayCount } from '@quorvex/ui'
import { useSegments } from 'expo-router'
import { useEffect, useState } from 'react'

const storageKey = (playerId: string) => `welcome_tour_seen:${playerId}`

/** Opens the tour once for each player, on whichever device they first come to a tab with nothing else in front. */
export function useWelcomeTour() {
  const { ready, authenticated, playerId } = useApi()
  const { data: me } = useMe()
  const { data, isKnown } = useGuidanceState()
  const { recordEvidence } = useGuidanceWriter()
  const [section] = useSegments() as string[]
  const [seenHere, setSeenHere] = useSeenHere(authenticated ? playerId : undefined)
  const [openFor, setOpenFor] = useState<string>()

  const isTrading = useSlipIsOpen()
  const isPageFree = useNativeOverlayCount() === 0 && !isTrading

  const seenAnywhere = Boolean(data?.guidance.evidence?.['tour.seen'])
  const isDue =
    ready &&
    playerId !== undefined &&
    me !== undefined &&
    isOnboardingComplete(me) &&
    section === '(tabs)' &&
    isPageFree &&
    seenHere === false &&
    isKnown &&
    !seenAnywhere
  const isUntold = isKnown && seenHere === true && !seenAnywhere

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the tour becomes due
  useEffect(() => {
    if (!isDue) return
    setOpenFor(playerId)
    // It counts from here on: a reload in the middle doesn't begin it again.
    setSeenHere(true)
    recordEvidence(['tour.seen'])
    storage.set(storageKey(playerId), '1').catch(() => undefined)
  }, [isDue])

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each player
  useEffect(() => {
    if (isUntold) recordEvidence(['tour.seen'])
  }, [isUntold, playerId])

  return {
    open: openFor !== undefined && openFor === playerId,
    dismiss: () => setOpenFor(undefined),
  }
}

/** What this device remembers of the player; undefined until it has been asked. */
function useSeenHere(playerId: string | undefined) {
  const [seen, setSeen] = useState<{ by?: string; value?: boolean }>({})
  useEffect(() => {
    if (playerId === undefined) return
    let isStale = false
    const learn = (value: boolean) => {
      if (!isStale) setSeen({ by: playerId, value })
    }
    storage.get(storageKey(playerId)).then(
      value => learn(value === '1'),
      // Better no tour than one at every start.
      () => learn(true),
    )
    return () => {
      isStale = true
    }
  }, [playerId])
  const value = seen.by === playerId ? seen.value : undefined
  return [value, (next: boolean) => setSeen({ by: playerId, value: next })] as const
}
