import { focusArrived } from '@quorvex/platform/focusArrived'
import {
  createContext,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useState,
} from 'react'
import { Platform, StyleSheet, View } from 'react-native'

const ARRIVES_IN_MS = 300

/** Whether the window around stands. The app's own always does. */
const StandsContext = createContext(true)

/** The content of a sheet that slides in: it comes under fingers that are on their way to the page. */
export function Arrival({ children }: { children: ReactNode }) {
  const [stands, setStands] = useState(false)
  useEffect(() => {
    const arriving = setTimeout(() => setStands(true), ARRIVES_IN_MS)
    return () => {
      clearTimeout(arriving)
      setStands(false)
    }
  }, [])
  return (
    <StandsContext value={stands}>
      {children}
      {/* Android would leave out a view that draws nothing. */}
      {!stands && <View collapsable={false} style={StyleSheet.absoluteFill} />}
    </StandsContext>
  )
}

/**
 * Gives a field the focus once its sheet stands: Android brings no keyboard to a window that is still on
 * its way. Browsers do, and phones' browsers only while the press lasts that opened it.
 */
export function useFocusOnArrival(isWanted: boolean, focus: () => void) {
  const stands = useContext(StandsContext) || Platform.OS === 'web'
  const focusNow = useEffectEvent(() => {
    if (isWanted) focusArrived(focus)
  })
  useLayoutEffect(() => {
    if (stands) focusNow()
  }, [stands])
}
