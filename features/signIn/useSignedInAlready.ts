import { useApi } from '@quorvex/frame/session'
import { useEffect, useEffectEvent, useRef } from 'react'

/** The browser's "Back" and old links lead signed-in players to these forms too: they go on. */
export function useSignedInAlready(goOn: () => void) {
  const { ready, authenticated } = useApi()
  const leave = useEffectEvent(goOn)
  const isForVisitor = useRef(false)
  useEffect(() => {
    if (ready && !authenticated) isForVisitor.current = true
    // Who signs in here is led on by the form itself.
    if (authenticated && !isForVisitor.current) leave()
  }, [ready, authenticated])
}
