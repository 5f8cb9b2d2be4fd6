import { useEffect, useState } from 'react'
import { View, type ViewProps } from 'react-native'

export type AnnouncedProps = Omit<ViewProps, 'role' | 'aria-live'> & {
  /** Interrupts what is being read: for what went wrong, or is soon gone. */
  urgent?: boolean
  /** What it says at first is no news: only its changes are. */
  isKnown?: boolean
}

/** What has just been drawn is on the screen by then. */
const SHOWN_AFTER_MS = 100

/**
 * Tells what has happened also to those who don't see it: what stands in here is read aloud when it comes,
 * and whenever it changes. Android heeds no role for that. It announces changes of a live region, and of
 * one that is on the screen already: becoming live is such a change.
 */
export function Announced({ urgent = false, isKnown = false, ...view }: AnnouncedProps) {
  const [isLive, setIsLive] = useState(isKnown)
  useEffect(() => {
    const timer = setTimeout(setIsLive, SHOWN_AFTER_MS, true)
    return () => clearTimeout(timer)
  }, [])
  const manner = urgent ? 'assertive' : 'polite'
  // A view that only holds others would be left out, and its announcements with it.
  return <View {...view} collapsable={false} aria-live={isLive ? manner : 'off'} />
}
