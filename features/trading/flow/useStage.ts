import { useEffect, useState } from 'react'
import { type FlowMode, STAGES, stagesIn } from './stages'

/**
 * Returns how many stages are over since `begunAt`, and re-renders when the next one ends. Stops after a
 * failure. If the ticket is reopened, the count continues from the elapsed time.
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
