import { useEffect, useState } from 'react'
import { type FlowMode, STAGES } from './stages'

/** Counts through the stages of a wait, up to the number of them. A failure stops it. */
export function useStage(mode: FlowMode, hasFailed: boolean): number {
  const [step, setStep] = useState(0)
  const ms = hasFailed ? undefined : STAGES[mode][step]?.ms
  useEffect(() => {
    if (ms === undefined) return
    const showing = setTimeout(() => setStep(step + 1), ms)
    return () => clearTimeout(showing)
  }, [ms, step])
  return step
}
