import type { ItemOrder, PaymentTransaction } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { senderOf } from '@quorvex/frame/writes'
import { pause } from '@quorvex/platform/pause'
import { useEffect, useRef, useState } from 'react'
import { callOff, type OrderRun, readTransaction, runOrder } from '../transfers/runOrder'
import { endOf } from '../transfers/transferEnd'
import { useTellOfTransfer } from '../transfers/useTransfer'

type Stage =
  | { at: 'review'; error?: string }
  | { at: 'processing' }
  /** The player is on the provider's page. */
  | { at: 'redirect'; url: string; transaction: PaymentTransaction }
  /** Without a transaction, there was no response: the payment may or may not have been made. */
  | { at: 'result'; transaction?: PaymentTransaction; order?: ItemOrder }

/** Sends a checkout's payment, and follows it until it ends. */
export function usePayment(onCancel: () => void) {
  const { playerId } = useApi()
  const tellOfTransfer = useTellOfTransfer()
  const [stage, setStage] = useState<Stage>({ at: 'review' })
  const watch = useRef(new AbortController())
  const isSending = useRef(false)
  useEffect(() => {
    watch.current = new AbortController()
    return () => watch.current.abort()
  }, [])

  const finish = (transaction?: PaymentTransaction, order?: ItemOrder) => {
    tellOfTransfer(transaction ? endOf(transaction) : { kind: 'unknown' })
    setStage({ at: 'result', transaction, order })
  }
  return {
    stage,
    pay: async (run: OrderRun) => {
      // The player may press again before the button disappears.
      if (isSending.current) return
      isSending.current = true
      const { signal } = watch.current
      setStage({ at: 'processing' })
      const result = await runOrder(run, senderOf(playerId))
      isSending.current = false
      if (result.kind === 'kept back') return setStage({ at: 'review' })
      if (result.kind === 'failed' && !result.transaction) {
        return setStage({ at: 'review', error: result.message })
      }
      const { transaction, order } = 'transaction' in result ? result : {}
      if (result.kind !== 'redirect' || signal.aborted) return finish(transaction, order)
      setStage({ at: 'redirect', url: result.url, transaction: result.transaction })
      const latest = await leaveProvider(result.transaction, signal)
      if (!signal.aborted) finish(latest, order)
    },
    cancel: async ({ transaction_id }: PaymentTransaction) => {
      watch.current.abort()
      watch.current = new AbortController()
      const { signal } = watch.current
      setStage({ at: 'processing' })
      const end = await callOff(transaction_id)
      // The player approved it just before cancelling, so it went through.
      if (end.kind === 'done') return finish(end.transaction)
      tellOfTransfer(end)
      if (!signal.aborted) onCancel()
    },
  }
}

const FIRST_LOOK_MS = 3_000
const LOOK_AGAIN_MS = 2_000

/** Polls the payment until the provider has finished with it. Returns it unchanged if a request fails. */
async function leaveProvider(
  payment: PaymentTransaction,
  signal: AbortSignal,
): Promise<PaymentTransaction> {
  await pause(FIRST_LOOK_MS)
  while (!signal.aborted) {
    const latest = await readTransaction(payment.transaction_id)
    if (!latest) break
    if (latest.status !== 'redirect') return latest
    await pause(LOOK_AGAIN_MS)
  }
  return payment
}
