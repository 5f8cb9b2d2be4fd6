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
    if (name && shown.current !== undefined && shown.current !== name) tellNext(name)
    // What is called something else before it is drawn was never a step.
    const drawing = requestAnimationFrame(() => {
      shown.current = name
    })
    return () => cancelAnimationFrame(drawing)
  }, [name])
}
