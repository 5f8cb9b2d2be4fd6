import { announce } from '@quorvex/platform/announce'
import { lockFields } from '@quorvex/platform/lockFields'
import { createContext, useContext, useEffect, useLayoutEffect, useRef } from 'react'
import type { View } from 'react-native'
import { type BoxProps, VStack } from '../layout/Box'

const AreFieldsLockedContext = createContext(false)

/**
 * Whether the fields of the surrounding form are locked. Text fields must check this themselves, because on
 * phones, a surrounding view can't block the keyboard.
 */
export const useAreFieldsLocked = () => useContext(AreFieldsLockedContext)

/** The delay before screen reader users are told to wait, because they don't see why the form is locked. */
const ANNOUNCE_AFTER_MS = 1000

/**
 * The fields of a form. They are locked while the form is being sent, so that the visible values are those
 * that were sent. Buttons that leave the form belong outside.
 */
export function Fieldset({ isSending, ...stack }: BoxProps & { isSending: boolean }) {
  useEffect(() => {
    if (!isSending) return
    const timer = setTimeout(() => announce('Please wait', 'polite'), ANNOUNCE_AFTER_MS)
    return () => clearTimeout(timer)
  }, [isSending])
  return <LockableFields isLocked={isSending} {...stack} />
}

/** Fields that can be locked without an announcement. For forms where something else explains why. */
export function LockableFields({ isLocked, style, ...stack }: BoxProps & { isLocked: boolean }) {
  const view = useRef<View>(null)
  useLayoutEffect(() => (isLocked ? lockFields(view.current) : undefined), [isLocked])
  return (
    <AreFieldsLockedContext value={isLocked}>
      <VStack {...stack} ref={view} style={[style, isLocked && { pointerEvents: 'none' }]} />
    </AreFieldsLockedContext>
  )
}
