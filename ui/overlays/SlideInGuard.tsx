import { focusNewField } from '@quorvex/platform/focusNewField'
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

const SLIDE_IN_MS = 300

/** Whether the surrounding sheet has finished sliding in. Always true outside of sheets. */
const HasSlidInContext = createContext(true)

/**
 * Ignores presses on a sheet's content while the sheet slides in, because the player may still be about to
 * press something on the page beneath.
 */
export function SlideInGuard({ children }: { children: ReactNode }) {
  const [hasSlidIn, setHasSlidIn] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setHasSlidIn(true), SLIDE_IN_MS)
    return () => {
      clearTimeout(timer)
      setHasSlidIn(false)
    }
  }, [])
  return (
    <HasSlidInContext value={hasSlidIn}>
      {children}
      {/* Not `collapsable`, because Android removes views that draw nothing. */}
      {!hasSlidIn && <View collapsable={false} style={StyleSheet.absoluteFill} />}
    </HasSlidInContext>
  )
}

/**
 * Focuses a field when its sheet has finished sliding in, because Android doesn't open the keyboard earlier.
 * In browsers, the field gets the focus at once: on phones, they only open the keyboard during the press that
 * opens the sheet.
 */
export function useFocusAfterSlideIn(isEnabled: boolean, focus: () => void) {
  const hasSlidIn = useContext(HasSlidInContext) || Platform.OS === 'web'
  const focusNow = useEffectEvent(() => {
    if (isEnabled) focusNewField(focus)
  })
  useLayoutEffect(() => {
    if (hasSlidIn) focusNow()
  }, [hasSlidIn])
}
