import { UnansweredError } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { toast } from '@quorvex/wallet/kit'
import { useState } from 'react'

type Submission = {
  write: () => Promise<unknown>
  /** Looks whether it was done all the same, when the answer was lost on the way. */
  wasDone: () => Promise<boolean>
  success: string
  /** For a refusal without words. */
  fallback: string
}

/** Sends what a form holds. A refusal stays with the form, which keeps what was typed. */
export function useSubmit(onDone: () => void) {
  const [loading, setLoading] = useState(false)
  const [error, setError] = useState<string>()

  const submit = async ({ write, wasDone, success, fallback }: Submission) => {
    setLoading(true)
    setError(undefined)
    try {
      await write().catch(async failure => {
        const isLost = failure instanceof UnansweredError
        if (!isLost || !(await wasDone().catch(() => false))) throw failure
      })
      toast.success(success)
      onDone()
    } catch (failure) {
      setError(errorMessage(failure, fallback))
    }
    setLoading(false)
  }
  return { loading, error, submit }
}
