import { useEffectEvent, useLayoutEffect, useRef } from 'react'

/** Calls `onStep` with the new name when an open window goes on to its next step. Each step has its own name. */
export function useStepChange(name: string | undefined, onStep: (name: string) => void) {
  const visibleName = useRef<string>(undefined)
  const onNextStep = useEffectEvent(onStep)
  // Runs when the window is hidden. It may open again with another name, and that isn't a next step.
  useLayoutEffect(
    () => () => {
      visibleName.current = undefined
    },
    [],
  )
  useLayoutEffect(() => {
    if (name && visibleName.current !== undefined && visibleName.current !== name) onNextStep(name)
    // A name that changes before the next frame was never visible, so it doesn't count as a step.
    const frame = requestAnimationFrame(() => {
      visibleName.current = name
    })
    return () => cancelAnimationFrame(frame)
  }, [name])
}
