import type { ItemOrder, PaymentTransaction } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { useEffect, useRef, useState } from 'react'
import { awaitTransaction, callOff, type OrderRun, runOrder } from '../transfers/runOrder'
import type { TransferEnd } from '../transfers/transferEnd'
import { useTellOfTransfer } from '../transfers/useTransfer'

type Stage =
  | { at: 'review'; error?: string }
  | { at: 'processing' }
  /** The player is at the provider's page. */
  | { at: 'redirect'; url: string; transaction: PaymentTransaction }
  | { at: 'result'; end: TransferEnd; order?: ItemOrder }

/** The payment of one checkout, from the press to its end. */
export function usePayment(onCancel: () => void) {
  const { playerId } = useApi()
  const tellOfTransfer = useTellOfTransfer()
  const [stage, setStage] = useState<Stage>({ at: 'review' })
  const watch = useRef(new AbortController())
  const isSending = useRef(false)
  useEffect(() => () => watch.current.abort(), [])

  const finish = (end: TransferEnd, order?: ItemOrder) => {
    // A refusal too: it tells that what was shown has changed.
    tellOfTransfer()
    setStage({ at: 'result', end, order })
  }
  return {
    stage,
    pay: async (run: OrderRun) => {
      // A second press may come before the button has gone.
      if (isSending.current) return
      isSending.current = true
      const { signal } = watch.current
      setStage({ at: 'processing' })
      const result = await runOrder(run, { playerId })
      isSending.current = false
      if (result.kind === 'kept back') {
        setStage({ at: 'review' })
      } else if (signal.aborted) {
        // The checkout has gone, the money moved all the same.
        if (result.kind !== 'failed') tellOfTransfer()
      } else if (result.kind === 'redirect') {
        const { url, transaction, order } = result
        setStage({ at: 'redirect', url, transaction })
        const end = await awaitTransaction(transaction, {
          timeoutMs: Number.POSITIVE_INFINITY,
          signal,
        })
        if (!signal.aborted) finish(end, order)
      } else if (result.kind === 'failed' && !result.transaction) {
        setStage({ at: 'review', error: result.message })
      } else {
        finish(result, 'order' in result ? result.order : undefined)
      }
    },
    cancel: async (payment: PaymentTransaction) => {
      watch.current.abort()
      watch.current = new AbortController()
      const { signal } = watch.current
      setStage({ at: 'processing' })
      const end = await callOff(payment)
      if (end.kind === 'done') return finish(end)
      // Called off, it stands in the history as such.
      tellOfTransfer()
      if (!signal.aborted) onCancel()
    },
  }
}
