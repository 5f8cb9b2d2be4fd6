import { markChanged } from '@quorvex/frame/freshness'
import { toast, useTheme } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { closeRedirect, openRedirect } from './redirectPage'
import { abandon, awaitTransaction, type TransferResult } from './runOrder'

export type TransferEnd = Exclude<TransferResult, { kind: 'redirect' }>

type TransferStage =
  | { at: 'form' }
  | { at: 'working' }
  /** The player is at the provider's page. */
  | { at: 'redirect'; transactionId: string }
  | { at: 'result'; end: TransferEnd }

const STILL_OPEN =
  'We couldn’t confirm that this payment is cancelled. Look at your activity before you pay again.'

type Send = () => Promise<TransferResult>

/** One transfer at a time, from the press to its end. */
export function useTransfer(fallbackError: string) {
  const { theme } = useTheme()
  const refreshMoney = useTellOfTransfer()
  const [stage, setStage] = useState<TransferStage>({ at: 'form' })
  const running = useRef(new AbortController())
  const isSending = useRef(false)

  useEffect(() => () => running.current.abort(), [])

  /** What ran before may no longer change anything. */
  const takeOver = () => {
    running.current.abort()
    running.current = new AbortController()
    return running.current.signal
  }

  const finish = (end: TransferEnd) => {
    setStage({ at: 'result', end })
    // A refusal too: it tells that what was shown has changed, or gives money back.
    refreshMoney()
  }

  const follow = async (transactionId: string) => {
    const signal = takeOver()
    const result = await awaitTransaction(transactionId, { signal })
    if (signal.aborted) return
    await closeRedirect()
    if (!signal.aborted && result.kind !== 'redirect') finish(result)
  }

  return {
    stage,
    backToForm: () => {
      takeOver()
      setStage({ at: 'form' })
    },
    send: async (order: Send) => {
      // A second press may come before the button has gone.
      if (isSending.current) return
      isSending.current = true
      const signal = takeOver()
      setStage({ at: 'working' })
      const result = await order().catch((error: unknown): TransferResult => {
        const message = error instanceof Error ? error.message : ''
        return { kind: 'failed', message: message || fallbackError }
      })
      isSending.current = false
      if (signal.aborted) {
        // The sheet has gone, the money moved all the same.
        if (result.kind !== 'failed') refreshMoney()
      } else if (result.kind === 'redirect') {
        const { transaction_id } = result.transaction
        setStage({ at: 'redirect', transactionId: transaction_id })
        openRedirect(result.url, theme).catch(() => undefined)
        await follow(transaction_id)
      } else finish(result)
    },
    /** Looks at the same payment anew, for a player who has finished at the provider's page. */
    checkNow: follow,
    cancel: async (transactionId: string) => {
      const signal = takeOver()
      setStage({ at: 'form' })
      void closeRedirect()
      const isCalledOff = await abandon(transactionId)
      // Approved just before, it went through: whoever doesn't hear of it pays twice.
      const result = await awaitTransaction(transactionId, { timeoutMs: 1, intervalMs: 0 })
      if (result.kind === 'done' && !signal.aborted) return finish(result)
      if (result.kind === 'pending' && !isCalledOff) toast.warning(STILL_OPEN)
      // Called off, it stands in the history as such.
      refreshMoney()
    },
  }
}

/** The services tell of a transfer a little later than of its end. */
const TOLD_LATER_MS = 2_500

/** Has every screen of the app read the player's money anew. */
export function useTellOfTransfer() {
  const queryClient = useQueryClient()
  const tell = () => void markChanged(queryClient, 'transfer')
  return () => {
    tell()
    // Also when the sheet is closed by then: other screens show the balance too.
    setTimeout(tell, TOLD_LATER_MS)
  }
}
