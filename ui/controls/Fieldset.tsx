import { announce } from '@quorvex/platform/announce'
import { lockFields } from '@quorvex/platform/lockFields'
import { createContext, useContext, useEffect, useLayoutEffect, useRef } from 'react'
import type { View } from 'react-native'
import { type BoxProps, VStack } from '../layout/Box'

const IsSending = createContext(false)

/** For whatever is typed into: on a phone no view around a field keeps the keyboard out. */
export const useIsSending = () => useContext(IsSending)

/** Whoever only hears the form wonders by then why it takes no more letters. */
const LONG_MS = 1000

/**
 * Holds what a form asks for. While that is being sent it takes no changes: what is shown is what is sent. The
 * ways out of the form stand outside.
 */
export function Fieldset({ isSending, ...stack }: BoxProps & { isSending: boolean }) {
  useEffect(() => {
    if (!isSending) return
    const waiting = setTimeout(() => announce('Please wait', 'polite'), LONG_MS)
    return () => clearTimeout(waiting)
  }, [isSending])
  return <LockableFields isLocked={isSending} {...stack} />
}

/** Takes no changes while something else tells why. */
export function LockableFields({ isLocked, style, ...stack }: BoxProps & { isLocked: boolean }) {
  const view = useRef<View>(null)
  useLayoutEffect(() => (isLocked ? lockFields(view.current) : undefined), [isLocked])
  return (
    <IsSending value={isLocked}>
      <VStack {...stack} ref={view} style={[style, isLocked && { pointerEvents: 'none' }]} />
    </IsSending>
  )
}
