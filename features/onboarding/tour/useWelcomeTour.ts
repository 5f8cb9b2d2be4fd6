import { useIsSlipOpen } from '@quorvex/exchange/slip'
import { useGuidanceState, useGuidanceWriter } from '@quorvex/features/guidance'
import { useMe } from '@quorvex/frame/player'
import { isOnboardingComplete } from '@quorvex/frame/profileRules'
import { useApi } from '@quorvex/frame/session'
import { storeText, useStoredText } from '@quorvex/platform/storedText'
import { useNativeOverlayCount } from '@quorvex/ui'
import { useSegments } from 'expo-router'
import { useEffect, useState } from 'react'

const seenKey = (playerId: string | undefined) => `welcome_tour_seen:${playerId}`

/**
 * Opens the tour once for each player, not once on each of their devices. It waits until one of the main tabs
 * is visible with nothing open above it.
 */
export function useWelcomeTour() {
  const { ready, authenticated, playerId } = useApi()
  const { data: me } = useMe()
  const { data, isLoaded } = useGuidanceState()
  const { recordEvidence } = useGuidanceWriter()
  const [section] = useSegments() as string[]
  const seenOnDevice = useStoredText(authenticated ? seenKey(playerId) : undefined)
  const [openFor, setOpenFor] = useState<string>()

  const isTrading = useIsSlipOpen()
  const isNothingOpen = useNativeOverlayCount() === 0 && !isTrading

  const seenOnAnyDevice = Boolean(data?.guidance.evidence?.['tour.seen'])
  const isDue =
    ready &&
    playerId !== undefined &&
    me !== undefined &&
    isOnboardingComplete(me) &&
    section === '(tabs)' &&
    isNothingOpen &&
    seenOnDevice === null &&
    isLoaded &&
    !seenOnAnyDevice
  const isUnreported = isLoaded && seenOnDevice === '1' && !seenOnAnyDevice

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the tour becomes due
  useEffect(() => {
    if (!isDue) return
    setOpenFor(playerId)
    // The tour counts as seen as soon as it opens, so that a reload doesn't start it again.
    storeText(seenKey(playerId), '1')
    recordEvidence(['tour.seen'])
  }, [isDue])

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each player
  useEffect(() => {
    if (isUnreported) recordEvidence(['tour.seen'])
  }, [isUnreported, playerId])

  return {
    open: openFor !== undefined && openFor === playerId,
    dismiss: () => setOpenFor(undefined),
  }
}
