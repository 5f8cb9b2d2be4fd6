import { useEffect, useState } from 'react'
import { View, type ViewProps } from 'react-native'

export type AnnouncedProps = Omit<ViewProps, 'role' | 'aria-live'> & {
  /** Interrupts what the screen reader is saying. For errors, and for messages that soon disappear. */
  urgent?: boolean
  /** The initial content isn't announced, only its changes. */
  isInitiallySilent?: boolean
}

/** How long it takes until newly rendered content is on the screen. */
const RENDER_MS = 100

/**
 * A live region: screen readers announce its content when it appears, and whenever it changes. Android
 * ignores ARIA roles such as `alert`, and only announces changes of a region that is already on the screen.
 * So the region becomes live a moment after it appears, which counts as a change.
 */
export function Announced({ urgent = false, isInitiallySilent = false, ...view }: AnnouncedProps) {
  const [isLive, setIsLive] = useState(isInitiallySilent)
  useEffect(() => {
    const timer = setTimeout(setIsLive, RENDER_MS, true)
    return () => clearTimeout(timer)
  }, [])
  const politeness = urgent ? 'assertive' : 'polite'
  // React Native would remove a view that only groups others, and the announcements with it.
  return <View {...view} collapsable={false} aria-live={isLive ? politeness : 'off'} />
}
