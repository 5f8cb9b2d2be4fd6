import { useEffectEvent, useLayoutEffect, useRef } from 'react'

/** Tells when an open window goes on to another step: each is called something else. */
export function useNextStep(name: string | undefined, tell: (name: string) => void) {
  const shown = useRef<string>(undefined)
  const tellNext = useEffectEvent(tell)
  // One that was made ahead opens later, and with another name.
  useLayoutEffect(
    () => () => {
      shown.current = undefined
    },
    [],
  )
  useLayoutEffect(() => {
    const isNext = shown.current !== undefined && shown.current !== name
    shown.current = name
    if (isNext && name) tellNext(name)
  }, [name])
}
