import { useEffectEvent, useLayoutEffect, useRef } from 'react'

/** Calls `onStep` with the new name when an open window goes on to its next step. Each step has its own name. */
export function useStepChange(name: string | undefined, onStep: (name: string) => void) {
  const visibleName = useRef<string>(undefined)
  const onNextStep = useEffectEvent(onStep)
  // This cleanup runs when the window is hidden. It forgets the step, because a window that opens again
  // with another step hasn't gone on to a next one.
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
