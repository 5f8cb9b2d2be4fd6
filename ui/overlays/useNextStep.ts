import { useEffectEvent, useLayoutEffect, useRef } from 'react'

/** Calls `tell` with the new name when an open window goes on to its next step. Each step has its own name. */
export function useNextStep(name: string | undefined, tell: (name: string) => void) {
  const shown = useRef<string>(undefined)
  const tellNext = useEffectEvent(tell)
  // Runs when the window is hidden. It may open again with another name, and that isn't a next step.
  useLayoutEffect(
    () => () => {
      shown.current = undefined
    },
    [],
  )
  useLayoutEffect(() => {
    if (name && shown.current !== undefined && shown.current !== name) tellNext(name)
    // A name that changes before the next frame was never visible, so it doesn't count as a step.
    const drawing = requestAnimationFrame(() => {
      shown.current = name
    })
    return () => cancelAnimationFrame(drawing)
  }, [name])
}
