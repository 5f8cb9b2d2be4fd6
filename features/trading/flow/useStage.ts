import { useEffect, useState } from 'react'
import { type FlowMode, STAGES, stagesIn } from './stages'

/**
 * Counts through the stages of a wait, up to the number of them. A failure stops it. A ticket that is opened again
 * goes on where its order is by then.
 */
export function useStage(mode: FlowMode, begunAt: number, hasFailed: boolean): number {
  const [step, setStep] = useState(() => stagesIn(mode, Date.now() - begunAt))
  const ms = hasFailed ? undefined : STAGES[mode][step]?.ms
  useEffect(() => {
    if (ms === undefined) return
    const showing = setTimeout(() => setStep(step + 1), ms)
    return () => clearTimeout(showing)
  }, [ms, step])
  return step
}
