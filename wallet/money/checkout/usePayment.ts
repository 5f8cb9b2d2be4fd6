import type { ItemOrder, PaymentTransaction } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { createSender } from '@quorvex/frame/writes'
import { pause } from '@quorvex/platform/pause'
import { useEffect, useRef, useState } from 'react'
import { cancelPayment, type OrderRun, readTransaction, runOrder } from '../transfers/runOrder'
import { toTransferEnd } from '../transfers/transferEnd'
import { useRefetchAfterTransfer } from '../transfers/useTransfer'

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
  const refetchAfterTransfer = useRefetchAfterTransfer()
  const [stage, setStage] = useState<Stage>({ at: 'review' })
  const abortController = useRef(new AbortController())
  const isSending = useRef(false)
  useEffect(() => {
    abortController.current = new AbortController()
    return () => abortController.current.abort()
  }, [])

  const finish = (transaction?: PaymentTransaction, order?: ItemOrder) => {
    refetchAfterTransfer(transaction ? toTransferEnd(transaction) : { kind: 'unknown' })
    setStage({ at: 'result', transaction, order })
  }
  return {
    stage,
    pay: async (run: OrderRun) => {
      // The player may press again before the button disappears.
      if (isSending.current) return
      isSending.current = true
      const { signal } = abortController.current
      setStage({ at: 'processing' })
      const result = await runOrder(run, createSender(playerId))
      isSending.current = false
      if (result.kind === 'kept back') return setStage({ at: 'review' })
      if (result.kind === 'failed' && !result.transaction) {
        return setStage({ at: 'review', error: result.message })
      }
      const { transaction, order } = 'transaction' in result ? result : {}
      if (result.kind !== 'redirect' || signal.aborted) return finish(transaction, order)
      setStage({ at: 'redirect', url: result.url, transaction: result.transaction })
      const latest = await awaitProvider(result.transaction, signal)
      if (!signal.aborted) finish(latest, order)
    },
    cancel: async ({ transaction_id }: PaymentTransaction) => {
      abortController.current.abort()
      abortController.current = new AbortController()
      const { signal } = abortController.current
      setStage({ at: 'processing' })
      const end = await cancelPayment(transaction_id)
      // The player approved it just before cancelling, so it went through.
      if (end.kind === 'done') return finish(end.transaction)
      refetchAfterTransfer(end)
      if (!signal.aborted) onCancel()
    },
  }
}

const FIRST_POLL_MS = 3_000
const POLL_INTERVAL_MS = 2_000

/** Polls the payment until the provider has finished with it. Returns it unchanged if a request fails. */
async function awaitProvider(
  payment: PaymentTransaction,
  signal: AbortSignal,
): Promise<PaymentTransaction> {
  await pause(FIRST_POLL_MS)
  while (!signal.aborted) {
    const latest = await readTransaction(payment.transaction_id)
    if (!latest) break
    if (latest.status !== 'redirect') return latest
    await pause(POLL_INTERVAL_MS)
  }
  return payment
}
