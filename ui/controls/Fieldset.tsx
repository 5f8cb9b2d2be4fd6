import { lockFields } from '@quorvex/platform/lockFields'
import { createContext, useContext, useLayoutEffect, useRef } from 'react'
import type { View } from 'react-native'
import { type BoxProps, VStack } from '../layout/Box'

const IsSending = createContext(false)

/** For whatever is typed into: on a phone no view around a field keeps the keyboard out. */
export const useIsSending = () => useContext(IsSending)

/**
 * Holds what a form asks for. While that is being sent it takes no changes: what is shown is what is sent. The
 * ways out of the form stand outside.
 */
export function Fieldset({ isSending, style, ...stack }: BoxProps & { isSending: boolean }) {
  const view = useRef<View>(null)
  useLayoutEffect(() => (isSending ? lockFields(view.current) : undefined), [isSending])
  return (
    <IsSending value={isSending}>
      <VStack {...stack} ref={view} style={[style, isSending && { pointerEvents: 'none' }]} />
    </IsSending>
  )
}
