import { useEffect, useState } from 'react'
import { countFinishedStages, type FlowMode, STAGES } from './stages'

/**
 * Returns how many stages are over since `startedAt`, and re-renders when the next one ends. Stops after a
 * failure. If the ticket is reopened, the count continues from the elapsed time.
 */
export function useStage(mode: FlowMode, startedAt: number, hasFailed: boolean): number {
  const [step, setStep] = useState(() => countFinishedStages(mode, Date.now() - startedAt))
  const ms = hasFailed ? undefined : STAGES[mode][step]?.ms
  useEffect(() => {
    if (ms === undefined) return
    const timer = setTimeout(() => setStep(step + 1), ms)
    return () => clearTimeout(timer)
  }, [ms, step])
  return step
}
