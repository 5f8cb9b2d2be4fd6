import { UnansweredError } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { toast } from '@quorvex/wallet/kit'
import { useState } from 'react'

type Submission<Answer> = {
  write: () => Promise<Answer>
  /** Looks for what was asked, when the answer was lost on the way: it may be done all the same. */
  lookUp: () => Promise<Answer | undefined>
  success?: string
  /** For a refusal without words. */
  fallback: string
  onDone?: (answer: Answer) => void
}

/** Sends what a form holds. A refusal stays with the form, which keeps what was typed. */
export function useSubmit() {
  const [loading, setLoading] = useState(false)
  const [error, setError] = useState<string>()

  const submit = async <Answer>(submission: Submission<Answer>) => {
    const { write, lookUp, success, fallback, onDone } = submission
    setLoading(true)
    setError(undefined)
    try {
      const answer = await write().catch(async failure => {
        const isLost = failure instanceof UnansweredError
        const found = isLost ? await lookUp().catch(() => undefined) : undefined
        if (!found) throw failure
        return found
      })
      if (success) toast.success(success)
      onDone?.(answer)
    } catch (failure) {
      setError(errorMessage(failure, fallback))
    }
    setLoading(false)
  }
  return { loading, error, submit }
}
