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

/** Whether the surrounding sheet has finished sliding in. Always true outside of sheets. */
const StandsContext = createContext(true)

/**
 * Ignores presses on a sheet's content while the sheet slides in, because the player may still be about to
 * press something on the page beneath.
 */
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
      {/* Not `collapsable`, because Android removes views that draw nothing. */}
      {!stands && <View collapsable={false} style={StyleSheet.absoluteFill} />}
    </StandsContext>
  )
}

/**
 * Focuses a field when its sheet has finished sliding in, because Android doesn't open the keyboard earlier.
 * In browsers, the field gets the focus at once: on phones, they only open the keyboard during the press that
 * opens the sheet.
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
